// Shared by the post-processing passes, which draw one full-screen triangle.
#pragma state cull=off depth=off write=off
uniform sampler2D Source;
uniform vec4 Params;

#ifdef VERTEX
out vec2 uv;
void main()
{
    uv = vec2(float(gl_VertexID & 1) * 2.0, float(gl_VertexID >> 1) * 2.0);
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
#else
in vec2 uv;
out vec4 fragColor;

// Converts a depth buffer value to view-space distance. Params.xy are the projection's M33 and M43.
float linearDepth(float depth)
{
    return Params.y / (depth * 2.0 - 1.0 + Params.x);
}
#endif
