// The outline of a picture, filled with the colour of its widget: laid behind the picture and a little larger, it is a rim.
#pragma use canvas
uniform sampler2D _MainTex;
#ifdef FRAGMENT
void main() {
    color = tint * texture(_MainTex, place, -0.5).a * within();
}
#endif
