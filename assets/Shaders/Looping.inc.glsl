// One layer of a LoopingEffect, which documents the parameters.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma property color _EndColor 1 1 1 1
#pragma property vector _Timing 1 1 1 0
#pragma property vector _Radius 0 0 1 1
#pragma property vector _Motion 0 0 0 0
#pragma property vector _Offset 0 0 0 0
#pragma property vector _Size 1 1 0 0
#include "ShaderParticles.inc.glsl"

#pragma stage vertex
void main()
{
    float index = Color.r;
    vec3 cell = floor(objectOrigin() + 0.5) * _Timing.z;
    float seed = floor(randomFor(cell).x * 1024.0) + _Timing.w;
    float time = Eye.w / _Timing.x + index / _Timing.y + seed * 0.137;
    float age = fract(time);
    vec3 random = randomFor(vec3(index, floor(time), seed));

    float angle = random.x * 6.283 + _Motion.z * age;
    float radius = mix(_Radius.x, _Radius.y, pow(age, _Radius.z)) * (1.0 - _Radius.w * random.y * random.y);
    vec3 local = _Offset.xyz + vec3(cos(angle) * radius, (_Motion.x - _Motion.y * age) * age, sin(angle) * radius);
    float unit = Position.x;
    vec3 center = toWorld(vec4(local * unit, 1.0));
    float scale = length(toWorld(vec4(unit, 0.0, 0.0, 0.0)));
    center.xz += vec2(sin(Eye.w * 0.6 + age * 4.0), cos(Eye.w * 0.45 + age * 3.0)) * (_Motion.w * age * scale);

    vec4 color = mix(_Color, _EndColor, age);
    color.a *= min(age * _Timing.x * 8.0, 1.0) * min((1.0 - age) * 5.0, 1.0);
#ifdef ADDITIVE
    color.rgb *= _Intensity;
#else
    color.rgb *= max(_SunLightIntensity, 0.3) * (0.75 + 0.35 * random.z);
#endif
    float size = mix(_Size.x, _Size.y, age) * scale * (0.8 + 0.4 * random.z);
    emitCorner(center, CameraRight.xyz * size, CameraUp.xyz * size, color);
}
