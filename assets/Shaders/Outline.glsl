// Highlight outline: back faces extruded along the normals. Add this material after the model's own.
#pragma property color _Color 1 0.93 0.6 1
#pragma property float _Width 0.035
#pragma queue 2001
#pragma state cull=front
#include "Common.glsl"

#pragma stage vertex
void main()
{
    vec3 worldPos = worldPosition();
    vec4 clipPos = ViewProjection * vec4(worldPos + worldNormal() * _Width, 1.0);
    gl_Position = clipPos;
}

#pragma stage fragment
out vec4 fragColor;
void main()
{
    fragColor = vec4(_Color.rgb, 1.0);
}
