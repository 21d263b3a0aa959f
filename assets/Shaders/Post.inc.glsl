// One triangle over the whole picture.
#pragma state cull=off depth=off write=off
uniform sampler2D Source;
uniform vec4 Values;

#ifdef VERTEX
out vec2 uv;
void main()
{
    uv = vec2(float(gl_VertexID & 1) * 2.0, float(gl_VertexID >> 1) * 2.0);
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
#else
in vec2 uv;
out vec4 result;

// Distance from the eye along the view.
float distanceOf(float depth)
{
    return Values.y / (depth * 2.0 - 1.0 + Values.x);
}
#endif
