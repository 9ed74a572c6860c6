// Arrows that run along a flat square on the ground, from its upper edge to its lower one.
#pragma blend mix
#pragma cull none
#pragma queue 2610
#pragma use body
#pragma use ground
uniform float _Speed = 1.6; // arrows per second
#ifdef VERTEX
void main() { lie(); }
#else
void main() {
    float aside = abs(place.x * 2.0 - 1.0);
    float along = fract(place.y * 0.8 - aside * 0.4 + time.y * _Speed);
    float arrow = smoothstep(0.0, 0.08, along) * smoothstep(0.5, 0.42, along) * smoothstep(1.0, 0.85, aside);
    color = tint * arrow;
}
#endif
