namespace Tamberlyn.Game;

/// <summary>The experience required for each player level.</summary>
public sealed class LevelDatabase : EngineObject
{
    /// <summary>The total at which level 1, 2 and so on is reached; as many entries as there are levels.</summary>
    public int[] expToLevel = [];

    public static LevelDatabase? Instance { get; private set; }

    public static void Initialize() =>
        Instance = Assets.Load<LevelDatabase>("DataBase/LevelDatabase") ?? throw new InvalidOperationException("The level table DataBase/LevelDatabase is missing");
}
