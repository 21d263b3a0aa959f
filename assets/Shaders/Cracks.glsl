// The cracks on a damaged block. The texture is projected along the world axes, so it fits models of any shape.
#pragma property texture _MainTex
#pragma property float _Light 1
#pragma queue 3000
#pragma state blend=alpha write=off
#include "Common.glsl"

#pragma stage vertex
out vec2 uv;
void main()
{
    vec3 normal = worldNormal();
    vec3 worldPos = worldPosition();
    vec3 axis = abs(normal);
    uv = 0.5 + (axis.y > max(axis.x, axis.z) ? worldPos.xz : axis.x > axis.z ? worldPos.zy : worldPos.xy);
    // Lifted off the surface to avoid z-fighting.
    gl_Position = ViewProjection * vec4(worldPos + normal * 0.003, 1.0);
}

#pragma stage fragment
in vec2 uv;
out vec4 fragColor;
void main()
{
    vec4 color = textureGrad(_MainTex, fract(uv), dFdx(uv), dFdy(uv));
    fragColor = vec4(color.rgb * _Light, color.a);
}
