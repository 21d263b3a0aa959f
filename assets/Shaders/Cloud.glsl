// Clouds: vertex colours are shades of grey. _MaxLightIntensity keeps storm clouds dark at noon.
#pragma property texture _MainTex
#pragma property float _MaxLightIntensity 1
// Tiles in a row of the block atlas.
#pragma property float _Columns 1
#pragma keywords UNDERWATER
#pragma queue 2440

#include "Common.glsl"

#pragma stage vertex
uniform float _SunLightIntensity;

out vec2 uv;
out vec3 tint;
out vec3 viewVector;
#ifdef SHADOWS
out vec4 shadowCoord; // w: how much the face turns towards the sun
#endif

void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = textureUv();
    viewVector = worldPos - Eye.xyz;

    // Light scatters through a cloud, so even its underside is bright. Shaded sides take on the colour of the sky.
    float shade = (Color.r - 0.5) * 2.0;
    vec3 sunlit = SunColor.rgb * max(min(_SunLightIntensity, _MaxLightIntensity), 0.06) * 1.15;
    tint = mix(mix(sunlit, HorizonColor.rgb * _MaxLightIntensity, 0.5) * 0.94, sunlit, shade);
#ifdef SHADOWS
    vec3 normal = worldNormal();
    shadowCoord = vec4(toShadowCoord(worldPos, normal), clamp(dot(normal, SunDirection.xyz) * 3.0, 0.0, 1.0));
#endif
}

#pragma stage fragment
in vec2 uv;
in vec3 tint;
in vec3 viewVector;
#ifdef SHADOWS
in vec4 shadowCoord;
#endif

out vec4 fragColor;

void main()
{
    // Clouds are visible far beyond the terrain's fog. They have melted into the sky where they wrap around (CloudEntity.LayerSize / 2).
    float fade = smoothstep(130.0, 310.0, length(viewVector.xz));
    // The shadow pass is orthographic, and its eye is far away.
    bool isShadowPass = ViewProjection[0][3] == 0.0 && ViewProjection[1][3] == 0.0 && ViewProjection[2][3] == 0.0;
    if (fade >= 1.0 && !isShadowPass)
        discard;
    // One color for the whole cloud, from the middle of its tile: a pattern would show where boxes overlap.
    vec2 middle = (floor(uv * _Columns) + 0.5) / _Columns;
    vec3 color = mix(textureLod(_MainTex, middle, 0.0).rgb, vec3(1.0), 0.5) * tint;
#ifdef SHADOWS
    color *= mix(vec3(1.0), vec3(0.74, 0.78, 0.86), (1.0 - sunVisibility(shadowCoord.xyz)) * shadowCoord.w);
#endif
#ifdef UNDERWATER
    fade = 1.0;
#endif
    fragColor = vec4(mix(color, skyGradient(normalize(viewVector)), 0.1 + 0.9 * fade), 1.0);
}
