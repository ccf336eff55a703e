//@ bullet-base-1 24 0 0
void model(vec3 p) { shot(p, vec3(.20, .70, 1.), vec3(.85, 1., 1.)); }

//@ bullet-base-2 26 0 0
void model(vec3 p) { shot(p, vec3(.25, .95, .40), vec3(.9, 1., .8)); }

//@ bullet-base-3 28 0 0
void model(vec3 p) { shot(p, vec3(1., .50, .06), vec3(1., .95, .6)); }

//@ bullet-1 28 0 0
void model(vec3 p) { shot(p, vec3(1., .20, .03), vec3(1., .85, .35)); }

//@ bullet-2 28 0 0
void model(vec3 p) { shot(p, vec3(.08, .85, .45), vec3(.85, 1., .85)); }

//@ bullet-3 28 0 0
void model(vec3 p) { shot(p, vec3(1., .42, .04), vec3(1., .9, .7)); }

//@ bullet-4 28 0 0
void model(vec3 p) { shot(p, vec3(.70, .20, 1.), vec3(1., .85, 1.)); }

//@ bullet-5 28 0 0
void model(vec3 p) { shot(p, vec3(.75, .10, .85), vec3(1., .80, .30)); }

//@ bullet-6 28 0 0
void model(vec3 p) { shot(p, vec3(.35, .85, 1.), vec3(1., 1., 1.)); }

//@ bullet-7 28 0 0
void model(vec3 p) { shot(p, vec3(1., .05, .08), vec3(1., .7, .6)); }

//@ bullet-8 28 0 0
void model(vec3 p) { shot(p, vec3(1., .72, .20), vec3(1., 1., .95)); }

//@ bullet-1001 28 0 0
void model(vec3 p) { shot(p, vec3(1., .10, .25), vec3(1., .85, .4)); }

//@ bullet-3001 28 0 0
void model(vec3 p) { shot(p, vec3(.25, .45, 1.), vec3(.8, .95, 1.)); }

//@ bullet-4001 28 0 0
void model(vec3 p) { shot(p, vec3(.05, .75, .95), vec3(.9, 1., 1.)); }

//@ bullet-4002 28 0 0
void model(vec3 p) { shot(p, vec3(1., .40, .70), vec3(1., .95, .5)); }

//@ bullet-5001 28 0 0
void model(vec3 p) { shot(p, vec3(1., .15, .05), vec3(1., .85, .2)); }

//@ bullet-5002 28 0 0
void model(vec3 p) { shot(p, vec3(1., .20, .40), vec3(1., .85, .9)); }

//@ bullet-5003 28 0 0
void model(vec3 p) { shot(p, vec3(.15, 1., .70), vec3(.8, .85, 1.)); }

//@ bullet-5004 28 0 0
void model(vec3 p) { shot(p, vec3(.10, .50, 1.), vec3(.95, 1., 1.)); }

//@ bullet-5005 28 0 0
void model(vec3 p) { shot(p, vec3(1., .55, .05), vec3(1., .95, .55)); }

//@ bullet-Crazy 34 0 0
void model(vec3 p) {
  shot(p, vec3(1., .10, .02), vec3(1., .95, .3));
  flame(bothSides(p.zyx).zyx, vec3(.1, .30, 0), vec3(.34, -.75, 0), .20);
}

//@ fishnet-base-1 140 0 0
void model(vec3 p) { web(p, vec3(.20, .70, 1.), vec3(.85, 1., 1.)); }

//@ fishnet-base-2 150 0 0
void model(vec3 p) { web(p, vec3(.25, .95, .40), vec3(.9, 1., .8)); }

//@ fishnet-base-3 165 0 0
void model(vec3 p) { web(p, vec3(1., .50, .06), vec3(1., .95, .6)); }

//@ fishnet-1 170 0 0
void model(vec3 p) { web(p, vec3(1., .20, .03), vec3(1., .85, .35)); }

//@ fishnet-2 170 0 0
void model(vec3 p) { web(p, vec3(.08, .85, .45), vec3(.85, 1., .85)); }

//@ fishnet-3 170 0 0
void model(vec3 p) { web(p, vec3(1., .42, .04), vec3(1., .9, .7)); }

//@ fishnet-4 170 0 0
void model(vec3 p) { web(p, vec3(.70, .20, 1.), vec3(1., .85, 1.)); }

//@ fishnet-5 170 0 0
void model(vec3 p) { web(p, vec3(.75, .10, .85), vec3(1., .80, .30)); }

//@ fishnet-6 170 0 0
void model(vec3 p) { web(p, vec3(.35, .85, 1.), vec3(1., 1., 1.)); }

//@ fishnet-7 170 0 0
void model(vec3 p) { web(p, vec3(1., .05, .08), vec3(1., .7, .6)); }

//@ fishnet-8 170 0 0
void model(vec3 p) { web(p, vec3(1., .72, .20), vec3(1., 1., .95)); }

//@ fishnet-1001 170 0 0
void model(vec3 p) { web(p, vec3(1., .10, .25), vec3(1., .85, .4)); }

//@ fishnet-3001 170 0 0
void model(vec3 p) { web(p, vec3(.25, .45, 1.), vec3(.8, .95, 1.)); }

//@ fishnet-4001 170 0 0
void model(vec3 p) { web(p, vec3(.05, .75, .95), vec3(.9, 1., 1.)); }

//@ fishnet-4002 170 0 0
void model(vec3 p) { web(p, vec3(1., .40, .70), vec3(1., .95, .5)); }

//@ fishnet-5001 170 0 0
void model(vec3 p) { web(p, vec3(1., .15, .05), vec3(1., .85, .2)); }

//@ fishnet-5002 170 0 0
void model(vec3 p) { web(p, vec3(1., .20, .40), vec3(1., .85, .9)); }

//@ fishnet-5003 170 0 0
void model(vec3 p) { web(p, vec3(.15, 1., .70), vec3(.8, .85, 1.)); }

//@ fishnet-5004 170 0 0
void model(vec3 p) { web(p, vec3(.10, .50, 1.), vec3(.95, 1., 1.)); }

//@ fishnet-5005 170 0 0
void model(vec3 p) { web(p, vec3(1., .55, .05), vec3(1., .95, .55)); }
