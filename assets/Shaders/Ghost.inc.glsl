// The preview of a building. It is drawn twice, depth first, so that only its nearest surface is blended over the world.
// Channels of _Color above 1 brighten the texture without clipping it. A translucent ghost shows the borders of its cells.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#include "Common.glsl"

#pragma stage vertex
invariant gl_Position;
out vec2 uv;
out vec3 cellPos;
flat out vec3 normal;
void main()
{
    vec3 worldPos = worldPosition();
    uv = textureUv();
    cellPos = worldPos + 0.5;
    normal = worldNormal();
    // Moving towards the camera avoids z-fighting with real blocks.
    gl_Position = ViewProjection * vec4(mix(worldPos, Eye.xyz, 0.002), 1.0);
}

#pragma stage fragment
in vec2 uv;
in vec3 cellPos;
flat in vec3 normal;
out vec4 fragColor;
void main()
{
    vec4 albedo = texture(_MainTex, uv);
#ifdef DEPTH_ONLY
    if (albedo.a < 0.5)
        discard;
    fragColor = vec4(0.0);
#else
    vec3 color = albedo.rgb * _Color.rgb;
    color /= 1.0 + color * max(1.0 - 1.0 / max(_Color.rgb, 1.0), 0.0);
    color *= 0.8 + 0.24 * normal.y + 0.08 * abs(normal.z) - 0.06 * abs(normal.x);
    vec3 pixels = abs(fract(cellPos + 0.5) - 0.5) / max(fwidth(cellPos), 1e-5) + abs(normal) * 100.0;
    float border = (1.0 - smoothstep(0.3, 1.3, min(pixels.x, min(pixels.y, pixels.z)))) * (1.0 - _Color.a);
    fragColor = vec4(mix(color, vec3(0.75, 0.93, 1.0), border), albedo.a * mix(_Color.a, 0.9, border));
#endif
}
