namespace Tamberlyn.Game;

/// <summary>The rules of a way to play: what is set is off in it.</summary>
public sealed partial class WorldModeData : EngineObject
{
    /// <summary>Broken blocks leave nothing behind.</summary>
    public bool noDrop;
}
