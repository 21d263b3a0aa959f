namespace Tamberlyn.Game;

/// <summary>Settings that hold for every world: switches, day lengths, clouds, landscapes, underground layers and caves.</summary>
public sealed partial class WorldData : EngineObject
{
    public static WorldData? Instance;

    /// <summary>Leave out faces that can't turn towards the player.</summary>
    public bool isUseRenderSides;

    /// <summary>Select the whole draw radius at once instead of ring by ring.</summary>
    public bool isUseOldChunkDrawPrio;

    /// <summary>Show all finished chunks in one frame, however long it takes.</summary>
    public bool isIgnoreShowTimeouts;

    /// <summary>Look for visible chunks along the middle of the view only.</summary>
    public bool isDoRaycastCenterOnly;

    /// <summary>Draw a stored chunk instead of the real ones.</summary>
    public bool isUseChunkStorageToDraw;
    public LightData? lightData = new();
    public CaveData? caveData;
}
