using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Engine;

/// <summary>Anything with a name that can be destroyed: scene objects, components, meshes, materials, textures, data records.</summary>
public abstract class EngineObject
{
    volatile bool destroyed;
    bool releasing;

    public virtual string Name { get; set; } = "";

    /// <summary>True from the moment the object's destruction has finished. Prefer <see cref="EngineObjectExtensions.Exists"/>.</summary>
    public bool IsDestroyed => destroyed;

    /// <summary>Loaded by its path, so that everybody who asks for it gets this one: it can't be destroyed.</summary>
    internal bool IsContent;

    /// <summary>Destroys at the end of the current frame, or after a delay in seconds of game time. Loaded content stays.</summary>
    public static void Destroy(EngineObject? target, float delay = 0)
    {
        if (!target.Exists() || target.IsContent)
            return;
        DestructionQueue.Add(target, delay);
        if (delay <= 0)
            target.OnLeaving();
    }

    /// <summary>Destroys inside this call. Loaded content stays.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (target.Exists() && !target.IsContent)
            target.Finish();
    }

    /// <summary>Compares references the way the game means it: destroyed and absent are the same.</summary>
    public static bool Same(EngineObject? a, EngineObject? b) =>
        a.Exists() ? ReferenceEquals(a, b) : !b.Exists();

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Frees what the object holds; runs once.</summary>
    protected virtual void Release() { }

    /// <summary>The object ends with this frame.</summary>
    internal virtual void OnLeaving() { }

    internal void Finish()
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

/// <summary>The one test for "there and not destroyed", usable from any thread.</summary>
public static class EngineObjectExtensions
{
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>The object itself while it exists, else null: <c>target.OrNull()?.Call()</c>.</summary>
    public static T? OrNull<T>(this T? target) where T : EngineObject => target.Exists() ? target : null;
}

/// <summary>Raised when a destroyed scene object is used.</summary>
public sealed class DestroyedObjectException(string name) : InvalidOperationException($"'{name}' has been destroyed");
