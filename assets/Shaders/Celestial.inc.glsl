// Shared by the sun, moon and stars, which are drawn at the far plane and sink into the haze at the horizon.
// Global: _SkyVisibility, from 0 under clouds or water to 1 under a clear sky.
#pragma property color _Color 1 1 1 1
#pragma property color _BaseColor 1 1 1 1
#pragma property float _Intensity 1
#include "Common.glsl"

#pragma stage vertex
uniform float _SkyVisibility;
out vec2 corner; // -1 to 1
out vec4 tint;
out float elevation;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = (ViewProjection * vec4(worldPos, 1.0)).xyww;
    gl_Position.z *= 0.999999;
    corner = textureUv() * 2.0 - 1.0;
    elevation = normalize(worldPos - Eye.xyz).y;
    tint = _Color * _BaseColor;
#ifdef STARS
    // Stars come out late in the dusk, and first where the sky is darkest.
    tint.a = smoothstep(0.45, 1.0, tint.a) * smoothstep(0.0, 0.25, elevation);
    tint *= Color;
#endif
    tint *= vec4(vec3(_Intensity), _SkyVisibility);
}

#pragma stage fragment
in vec2 corner;
in vec4 tint;
in float elevation;
out vec4 fragColor;
