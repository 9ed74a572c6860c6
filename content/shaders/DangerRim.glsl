// The line of GroundDanger, faintly over everybody and everything that stands before it: nobody hides where a blow will fall.
#pragma blend mix
#pragma cull none
#pragma depth none
#pragma queue 3010
#pragma use body
uniform float _Reach = 0.9;
uniform float _Line = 0.03;
uniform float _Teeth = 0; // without any it harms nobody, and is not drawn
uniform float _Seen = 0.5;
#ifdef VERTEX
void main() { stand(); }
#else
void main() {
    float far = length(place * 2.0 - 1.0), soft = fwidth(far) + 0.002;
    float line = smoothstep(_Reach - _Line - soft, _Reach - _Line + soft, far) * smoothstep(_Reach + soft, _Reach - soft, far);
    color = tint * (_Seen * line * step(0.5, _Teeth));
}
#endif
