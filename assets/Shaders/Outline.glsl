// Highlight outline: back faces extruded along the normals. Add this material after the model's own.
#pragma property color _Color 1 0.93 0.6 1
#pragma property float _Width 0.035
#pragma queue 2001
#pragma state cull=front
#define SKINNING 1
#include "Common.glsl"

#pragma stage vertex
void main()
{
    vec3 worldPos = worldPosition();
    if (isSkinned())
    {
        // A figure's vertex colour is the diagonal of its box corner; extruding along it keeps the edges closed.
        worldPos += normalize(toWorld(vec4(Color.xyz, 0.0))) * (sqrt(3.0) * _Width);
        // Moving away from the camera hides the lines between neighbouring boxes and leaves the silhouette.
        worldPos += normalize(worldPos - Eye.xyz) * 0.4;
    }
    else
        worldPos += worldNormal() * _Width;
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
}

#pragma stage fragment
out vec4 fragColor;
void main()
{
    fragColor = vec4(_Color.rgb, 1.0);
}
