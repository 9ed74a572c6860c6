// Where a blow will fall, on a flat square: a bright circle, and a disc that has reached it when the blow falls. Teeth along
// the line tell harm from help without colours. Harm also darkens the floor and has a dark and a pale edge, so that it stands
// out from every pattern.
#pragma blend mix
#pragma cull none
#pragma queue 2610
#pragma use body
#pragma use ground
uniform float _Reach = 0.9;  // radius of the circle; 1 is the edge of the square
uniform float _Line = 0.03;  // its width
uniform float _Teeth = 0;    // how many
uniform float _Filled = 0;   // 0 to 1: how far the disc has grown
#ifdef VERTEX
void main() { lie(); }
#else
vec4 over(vec4 below, vec3 shade, float cover) { return vec4(shade * cover, cover) + below * (1.0 - cover); }
void main() {
    const vec3 dark = vec3(0.11, 0.02, 0.03);
    vec2 at = place * 2.0 - 1.0;
    float far = length(at), soft = fwidth(far) + 0.002;
    vec3 bright = tint.rgb / max(tint.a, 0.001);
    float front = _Reach * _Filled, grown = step(0.001, _Filled);
    float isIn = smoothstep(_Reach + soft, _Reach - soft, far);
    float disc = smoothstep(front + soft, front - soft, far) * grown;

    float harms = step(0.5, _Teeth);
    vec4 seen = over(vec4(0.0), dark, mix(0.12, 0.45, harms) * isIn);
    seen = over(seen, bright, mix(mix(0.16, 0.22, harms), mix(0.5, 0.75, smoothstep(0.3 * front, front, far)), disc) * isIn);
    float wave = smoothstep(_Line, 0.4 * _Line, abs(far - front + 0.4 * _Line)) * grown * isIn;
    seen = over(seen, mix(bright, vec3(1.0, 0.95, 0.75), 0.75), 0.9 * wave);

    float tooth = harms > 0.5 ? max(0.0, 1.0 - 2.6 * abs(fract(atan(at.y, at.x) / 6.2832 * _Teeth) - 0.5)) : 0.0;
    float inner = _Reach - _Line * (1.0 + 3.0 * tooth), outer = _Reach;
    float edge = mix(0.5, 0.7, harms) * _Line, rim = outer + edge;
    float pale = smoothstep(rim - soft, rim + soft, far) * smoothstep(rim + 0.6 * _Line + soft, rim + 0.6 * _Line - soft, far);
    seen = over(seen, vec3(1.0, 0.95, 0.82), 0.9 * pale * harms);
    float shadow = smoothstep(inner - edge - soft, inner - edge + soft, far) * smoothstep(outer + edge + soft, outer + edge - soft, far);
    float line = smoothstep(inner - soft, inner + soft, far) * smoothstep(outer + soft, outer - soft, far);
    seen = over(seen, dark, mix(0.7, 0.9, harms) * shadow);
    seen = over(seen, mix(bright, vec3(1.0, 0.9, 0.6), 0.25), line);
    color = seen * tint.a;
}
#endif
