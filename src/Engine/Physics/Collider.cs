using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A shape for physics queries. Queries see transform changes immediately, within the same frame.</summary>
public abstract class Collider : Component
{
    Bounds bounds;
    int transformVersion = -1;

    /// <summary>The axis-aligned bounds in world space.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>A ray that starts inside the shape doesn't hit it.</summary>
    internal abstract bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, out Vector3 normal, out float distance);

    internal abstract bool Overlaps(in Hull other);

    /// <summary>True if the moving hull hits the shape or overlaps it at the start.</summary>
    internal abstract bool Sweep(in Hull moving, Vector3 direction, float maxDistance, out Vector3 normal, out float distance);

    /// <summary>Recomputes the cached world-space geometry and returns its bounds.</summary>
    protected abstract Bounds UpdateWorldShape();

    /// <summary>Override to report shape changes that happen without a call to <see cref="MarkChanged"/>.</summary>
    protected virtual bool IsStale => false;

    /// <summary>Call after changing a property of the shape.</summary>
    protected void MarkChanged() => transformVersion = -1;

    protected void Refresh()
    {
        if (transformVersion == Transform.Version && !IsStale)
            return;
        transformVersion = Transform.Version;
        bounds = UpdateWorldShape();
    }

    protected override void OnEnable() => Physics.Add(this);

    protected override void OnDisable() => Physics.Remove(this);
}
