// The drops and splashes of a PrecipitationGrid. A vertex's position is where its column's drops land; the object's origin is the grid's top.
// _Velocity: xyz in blocks per second, w: seconds of a gust or splash. _Shape: width, length, sway, height of the fall.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma property vector _Velocity 0 -8 0 1
#pragma property vector _Shape 0.1 0.1 0 24
#pragma property float _Opacity 0
#pragma property float _MinLight 0.25
#pragma keywords SPLASHES UNDERWATER
#pragma queue 3120
#pragma state cull=off blend=alpha write=off

#define FOG_STRENGTH 0.5
#include "ShaderParticles.inc.glsl"

#pragma stage vertex
void main()
{
    // Everything is derived from world coordinates, so the drops stay put when the grid moves with the player.
    vec3 ground = worldPosition();
    vec3 key = vec3(floor(ground.xz + 0.5), Color.r);
    vec3 random = randomFor(key);
    float time = Eye.w / _Velocity.w + random.x;
    float age = fract(time);
    vec3 center = ground;
    center.xz += randomFor(key + vec3(0.0, 0.0, 32.0 * floor(time) + 32.0)).xy - 0.5 + _Velocity.xz * ((age - 0.5) * _Velocity.w * 0.5);
    vec4 color = vec4(_Color.rgb * mix(_MinLight, 1.0, _SunLightIntensity), _Color.a * _Opacity * min(min(age, 1.0 - age) * 6.0, 1.0));

#ifdef SPLASHES
    float size = _Shape.x * (0.5 + 0.7 * age);
    center.y += size * 0.4;
    vec3 right = CameraRight.xyz * size;
    vec3 up = CameraUp.xyz * size;
#else
    float top = objectOrigin().y;
    vec3 velocity = _Velocity.xyz * vec3(1.0, 0.85 + 0.3 * random.z, 1.0);
    float depth = mod(top - random.y * _Shape.w - velocity.y * Eye.w, _Shape.w);
    center.y = top - depth;
    center.xz += velocity.xz * ((age - 0.5) * _Velocity.w * 0.5) + sin(Eye.w * vec2(1.3, 0.9) + random.zy * 40.0) * _Shape.z;
    color.a *= step(ground.y, center.y) * min(depth * 0.5, 1.0);

    // A streak lies along its velocity; a round flake faces the camera.
    vec3 toCenter = normalize(center - Eye.xyz);
    vec3 right = normalize(cross(toCenter, -velocity));
    vec3 up = (_Shape.y > _Shape.x ? normalize(-velocity) : cross(right, toCenter)) * _Shape.y;
    right *= _Shape.x;
#endif
    color.a *= smoothstep(0.6, 1.8, distance(center, Eye.xyz));
#ifdef UNDERWATER
    color.a = 0.0;
#endif
    emitCorner(center, right, up, color);
}
