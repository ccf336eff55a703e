/*
 * Shows the success message, then passes the code to the platform as text.
 */
import { Toast } from '#framework';
import { bridge } from '#platform';

export function copyCode(code: string | number) {
  Toast('复制成功').show();
  bridge('copyText', String(code)).called();
}
