// A rim around a highlighted figure: its back faces, pushed outwards. Add the material after those of the figure.
#pragma property color _Color 1 0.93 0.6 1
#pragma property float _Width 0.035
#pragma queue 2001
#pragma state cull=front
#include "Common.glsl"

#pragma stage vertex
void main()
{
    vec3 world = worldPosition();
    vec4 place = ViewProjection * vec4(world + worldNormal() * _Width, 1.0);
    gl_Position = place;
}

#pragma stage fragment
out vec4 result;
void main()
{
    result = vec4(_Color.rgb, 1.0);
}
