// A lightning bolt: a white core with a blue glow. It ignores fog, so that distant strikes are visible.
#pragma property texture _MainTex
#pragma queue 3130
#pragma state cull=off blend=add write=off

#include "Common.glsl"

#pragma stage vertex
out float across;

void main()
{
    gl_Position = ViewProjection * vec4(worldPosition(), 1.0);
    across = textureUv().y * 2.0 - 1.0;
}

#pragma stage fragment
in float across;

out vec4 fragColor;

void main()
{
    float glow = max(1.0 - abs(across), 0.0);
    fragColor = vec4(vec3(0.35, 0.42, 0.9) * glow * glow + smoothstep(0.74, 0.88, glow) * 1.5, 1.0);
}
