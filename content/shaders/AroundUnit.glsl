// A picture around a unit, turned to the eye. It is drawn as if it was a step nearer, or the ground would cut off its foot.
#pragma blend add
#pragma cull none
#pragma use body
#ifdef VERTEX
uniform float _Step = 1; // metres
void main() {
    stand();
    vec4 nearer = viewProjection * vec4(spot + normalize(cameraPlace - spot) * _Step, 1.0);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
#else
void main() { color = skin(); }
#endif
