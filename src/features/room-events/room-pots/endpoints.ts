/**
 * One row of a pot's record, and the endpoint that returns such rows for a room.
 */
export interface PotOpening {
  drawUserName: string;
  /** The prize's multiplier, as text. */
  extension: string;
  poolAwardCoin: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /**
     * The reply may lack the list altogether.
     */
    GetRoomPotRecord: { body: { roomId: number }; reply: { record?: PotOpening[] } };
  }
}
