namespace Tamberlyn.Engine;

/// <summary>A scene load under way. Routines can wait for it.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(int index) => Index = index;

    internal int Index { get; }

    public bool IsDone { get; private set; }

    internal void Finish() => IsDone = true;
}
