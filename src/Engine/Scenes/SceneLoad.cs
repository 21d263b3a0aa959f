namespace Tamberlyn.Engine;

/// <summary>A pending scene load. Routines can yield it to wait for it.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(int index) => Index = index;

    internal int Index { get; }

    public bool IsDone { get; private set; }

    internal void Finish() => IsDone = true;
}
