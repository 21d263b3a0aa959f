using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Where a ray or a moving shape meets a collider.</summary>
/// <param name="Normal">The surface's direction at the point; against the motion when both overlapped from the start.</param>
/// <param name="Distance">The way up to the contact.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public Transform Transform => Collider.Transform;
}
