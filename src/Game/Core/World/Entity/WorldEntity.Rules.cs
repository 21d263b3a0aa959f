namespace Tamberlyn.Game;

/// <summary>The game mode, and the adventure area in which nothing may be built, broken or attacked.</summary>
public sealed partial class WorldEntity
{
    /// <summary>The rules of the current game mode.</summary>
    public WorldModeData modeData = new();

    // Both corners are inside the area.
    public Vector3Int minAdventureArea;
    public Vector3Int maxAdventureArea;

    /// <summary>Raised only on the peer that changes the mode, before it is stored.</summary>
    public event Action<WorldMode>? WorldModeChanged;

    public static bool IsInsideAdventureArea(Vector3 position) => Instance is { } world
        && Vector3.GreaterThanOrEqualAll(position, ToFloats(world.minAdventureArea)) && Vector3.LessThanOrEqualAll(position, ToFloats(world.maxAdventureArea));

    /// <summary>The same test, but the official server itself is exempt.</summary>
    public static bool IsInsideAdventureAreaClient(Vector3 position) =>
        NetworkManager.Instance.Exists() && !(NetworkManager.IsMasterClient && ServerScene.IsServerUsed) && IsInsideAdventureArea(position);

    public void ChangeWorldMode(WorldMode newMode)
    {
        var template = WorldModeData.GetTemplate(newMode) ?? throw new ArgumentOutOfRangeException(nameof(newMode));
        SafeEvent.Raise(WorldModeChanged, newMode);
        SetMode(newMode, template);
        PlayerEntity.DoForOthers(NetworkManager.SendWorldData);
    }

    /// <summary>Changes the rules on this peer only.</summary>
    internal void SetMode(WorldMode newMode, WorldModeData rules)
    {
        var isOther = newMode != mode;
        (mode, modeData) = (newMode, rules);
        if (LocalPlayer.Instance is not { } player)
            return;
        player.playerInterface.OnRulesChanged();
        if (!isOther)
            return;
        // Nobody who was flying or diving must die of the new rules.
        player.StopForbiddenFlight();
        player.BeginArrival();
    }

    void AdventureAreaStart()
    {
        if (NetworkManager.IsClient)
            NetworkManager.SendWorldAdventureAreaRequest();
        else if (ServerScene.IsServerUsed || ServerScene.IsUseAdventureArea)
            (minAdventureArea, maxAdventureArea) = (ServerScene.MinAdventureArea, ServerScene.MaxAdventureArea);
    }

    static Vector3 ToFloats(Vector3Int corner) => new(corner.X, corner.Y, corner.Z);
}
