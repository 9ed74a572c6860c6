// A ring on the ground, on a flat square: whole, or in pieces that turn.
#pragma blend mix
#pragma cull none
#pragma queue 2610
#pragma use body
#pragma use ground
uniform float _Reach = 0.8; // its radius; 1 is the edge of the square
uniform float _Line = 0.1;  // its width
uniform float _Pieces = 0;  // 0: whole
uniform float _Turns = 0;   // rounds per second
uniform float _Spikes = 0;  // length of a point at the middle of each piece, towards the middle of the ring
uniform float _Inside = 0.2; // how much the ground within it is tinted
uniform float _Filled = 0;  // 0 to 1: how far a darker disc has grown in it
#ifdef VERTEX
void main() { lie(); }
#else
void main() {
    vec2 at = place * 2.0 - 1.0;
    float far = length(at), soft = fwidth(far) + 0.01;
    float ring = smoothstep(_Line * 0.5 + soft, _Line * 0.5, abs(far - _Reach));
    if (_Pieces > 0.5) {
        float piece = abs(fract(atan(at.y, at.x) / 6.2832 * _Pieces + time.y * _Turns * _Pieces) - 0.5) * 2.0;
        ring *= smoothstep(0.3, 0.36, piece);
        float spike = _Spikes * (piece * 4.0 - 3.0); // as far as it reaches in this direction
        ring = max(ring, smoothstep(0.0, soft, spike - (_Reach - far)) * step(far, _Reach));
    }
    float inside = _Inside * smoothstep(0.2, 1.0, far / _Reach) * step(far, _Reach);
    float front = _Reach * _Filled;
    float disc = smoothstep(front + soft, front, far) * step(0.001, _Filled) * mix(0.38, 0.55, smoothstep(0.7 * front, front, far));
    color = tint * max(max(ring, inside), disc);
}
#endif
