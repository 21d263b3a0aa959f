using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A shape that physics queries find. It follows its object at once, within the same frame.</summary>
public abstract class Collider : Component
{
    Bounds bounds;
    int seenVersion = -1;

    /// <summary>The box around the shape in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>The shape itself is met by a ray; one that starts inside passes.</summary>
    internal abstract bool Raycast(Vector3 origin, Vector3 direction, float length, out Vector3 normal, out float distance);

    /// <summary>The shape overlaps a hull.</summary>
    internal abstract bool Overlaps(in Hull other);

    /// <summary>A hull that moves meets the shape, or overlaps it from the start.</summary>
    internal abstract bool Sweep(in Hull moving, Vector3 direction, float length, out Vector3 normal, out float distance);

    /// <summary>Recomputes what depends on the place in the world and answers the new bounds.</summary>
    protected abstract Bounds Place();

    /// <summary>The shape has changed by itself, without a call to <see cref="MarkChanged"/>.</summary>
    protected virtual bool IsStale => false;

    /// <summary>Called when a property of the shape has changed.</summary>
    protected void MarkChanged() => seenVersion = -1;

    protected void Refresh()
    {
        if (seenVersion == Transform.Version && !IsStale)
            return;
        seenVersion = Transform.Version;
        bounds = Place();
    }

    protected override void OnEnable() => Physics.Add(this);

    protected override void OnDisable() => Physics.Remove(this);
}
