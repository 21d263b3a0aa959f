namespace Tamberlyn.Game;

/// <summary>The landscape behind the lobby, from Data/Lobby.yaml, which explains the fields.</summary>
public sealed class LobbyStageData : EngineObject
{
    public int seed;
    public int waterLevel;
    public int snowLevel;
    public Hill[] hills = [];
    public Placement[] structures = [];
    public Box[] boxes = [];
    public int treeCount;
    public float clearingRadius;
    public List<ProbabilityObject<StructureData>> trees = [];
    public float plantChance;
    public List<ProbabilityObject<BlockData>> plants = [];

    public Vector3 cameraPosition;
    public Vector3 cameraRotation;
    public float fieldOfView = 45;
    public Vector3 characterPosition;
    public Vector3 chestPosition;
    public Vector3 showcasePosition;

    public Vector3 sunDirection = Vector3.UnitY;
    public Color sunColor;
    public float sunIntensity = 1;
    public Color ambientColor;
    public Color skyColor;
    public Color horizonColor;

    public static LobbyStageData Load()
    {
        // The file refers to blocks and structures.
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        if (StructureLibrary.All.Count == 0)
            WorldData.Initialize();
        return DatabaseFile.Load<LobbyStageData>("Data/Lobby") ?? new();
    }

    /// <summary>Pulls the ground around a point (x, z) towards a height.</summary>
    public sealed class Hill
    {
        public Vector2 position;
        public float radius;
        public float height;
    }

    /// <summary>Fills the cells between two corners, and clears the plants on top of them.</summary>
    public sealed class Box
    {
        public BlockData block = null!;
        public Vector3Int from;
        public Vector3Int to;
    }

    public sealed record Placement(StructureData Structure, Vector3Int Position);
}
