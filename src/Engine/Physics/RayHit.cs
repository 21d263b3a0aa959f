using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The result of a raycast or shape cast.</summary>
/// <param name="Normal">The surface normal at the point; opposite to the cast direction if the shapes overlapped at the start.</param>
/// <param name="Distance">The distance travelled to the contact.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
}
