// A picture without its colours: what cannot be used yet.
#pragma use canvas
uniform sampler2D _MainTex;
#ifdef FRAGMENT
void main() {
    vec4 seen = texture(_MainTex, place, -0.5) * tint;
    color = vec4(vec3(dot(seen.rgb, vec3(0.3, 0.59, 0.11))), seen.a) * within();
}
#endif
