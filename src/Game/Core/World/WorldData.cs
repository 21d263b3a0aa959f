namespace Tamberlyn.Game;

/// <summary>Settings that hold for every world: switches, day lengths, clouds, landscapes, underground layers and caves.</summary>
public sealed partial class WorldData : EngineObject
{
    public static WorldData? Instance;

    public bool isUseRenderSides;
}
