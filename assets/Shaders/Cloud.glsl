// Clouds: vertex colours are shades of grey. _MaxLightIntensity keeps storm clouds dark at noon.
#pragma property texture _MainTex
#pragma property color _BaseColor 1 1 1 0.85
#pragma property color _Color 1 1 1 1
#pragma property float _MaxLightIntensity 1
#pragma queue 2900
#pragma state cull=off blend=alpha
#include "Common.glsl"

#pragma stage vertex
uniform float _SunLightIntensity;
out vec2 uv;
out vec4 tint;
out vec4 sky;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = textureUv() * _MainTex_ST.xy + _MainTex_ST.zw;
    float light = max(min(_SunLightIntensity, _MaxLightIntensity), 0.06);
    tint = Color * _Color * _BaseColor * vec4(mix(AmbientColor.rgb, SunColor.rgb, 0.6) * light, 1.0);
    // Clouds are visible far beyond the terrain, so they fade by horizontal distance instead of using fog.
    vec3 viewVector = worldPos - Eye.xyz;
    sky = vec4(skyGradient(normalize(viewVector)), clamp(length(viewVector.xz) / 420.0 - 0.35, 0.0, 1.0));
}

#pragma stage fragment
in vec2 uv;
in vec4 tint;
in vec4 sky;
out vec4 fragColor;
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
    fragColor = vec4(mix(color.rgb, sky.rgb, sky.a), color.a * (1.0 - sky.a * sky.a));
}
