using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Engine;

/// <summary>Base class of everything that has a name and can be destroyed: scene objects, components, meshes, materials, textures, data records.</summary>
public abstract class EngineObject
{
    volatile bool destroyed;
    bool releasing;

    public virtual string Name { get; set; } = "";

    /// <summary>True once destruction has finished. Prefer <see cref="EngineObjectExtensions.Exists"/>, which also handles null.</summary>
    public bool IsDestroyed => destroyed;

    /// <summary>True for objects loaded through <see cref="Assets"/>. They are shared and can't be destroyed.</summary>
    internal bool IsAsset;

    /// <summary>Destroys the object at the end of the frame, or after a delay in game time. Ignored for loaded assets.</summary>
    public static void Destroy(EngineObject? target, float delaySeconds = 0)
    {
        if (!target.Exists() || target.IsAsset)
            return;
        DestructionQueue.Add(target, delaySeconds);
        if (delaySeconds <= 0)
            target.OnDestroyQueued();
    }

    /// <summary>Destroys the object immediately. Ignored for loaded assets.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (target.Exists() && !target.IsAsset)
            target.CompleteDestruction();
    }

    /// <summary>Reference equality that treats destroyed objects as null.</summary>
    public static bool AreSame(EngineObject? a, EngineObject? b) =>
        a.Exists() ? ReferenceEquals(a, b) : !b.Exists();

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Frees the object's resources. Runs once.</summary>
    protected virtual void Release() { }

    /// <summary>Called when the object is queued for destruction at the end of this frame.</summary>
    internal virtual void OnDestroyQueued() { }

    internal void CompleteDestruction()
    {
        if (destroyed || releasing)
            return;
        releasing = true;
        try
        {
            Release();
        }
        finally
        {
            destroyed = true;
        }
    }
}

/// <summary>Checks for "not null and not destroyed". Usable from any thread.</summary>
public static class EngineObjectExtensions
{
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>Null if the object is destroyed, for use with <c>?.</c> and <c>??</c>: <c>target.OrNull()?.Call()</c>.</summary>
    public static T? OrNull<T>(this T? target) where T : EngineObject => target.Exists() ? target : null;
}

/// <summary>Thrown when a destroyed scene object or component is used.</summary>
public sealed class DestroyedObjectException(string name) : InvalidOperationException($"'{name}' has been destroyed");
