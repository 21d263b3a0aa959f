using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A ray. The direction must be normalized.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 PointAt(float distance) => Origin + Direction * distance;
}
