using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A point and the direction (length 1) that leads away from it.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}
