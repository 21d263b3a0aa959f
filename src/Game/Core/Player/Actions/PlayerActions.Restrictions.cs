namespace Tamberlyn.Game;

/// <summary>Limits that the world, the tutorial and the in-world builder put on the local player.</summary>
public sealed partial class PlayerActions
{
    // The only cell in which the player may build or hit; zero for no restriction.
    Vector3Int buildRestrictedToBlock;
    Vector3Int destroyRestrictedToBlock;

    /// <summary>Raised with the id and cell of each block that the local player places.</summary>
    public event Action<int, Vector3Int>? BlockBuildByPlayer;

    public bool BuildAllowed { get; set; } = true;

    public bool HitAllowed { get; set; } = true;

    public void RestrictBuild(Vector3Int cell) => buildRestrictedToBlock = cell;

    public void UnRestrictBuild() => buildRestrictedToBlock = default;

    public void RestrictDestroy(Vector3Int cell) => destroyRestrictedToBlock = cell;

    public void UnRestrictDestroy() => destroyRestrictedToBlock = default;

    bool CanBuild() => Time.Now > _lastBuild && BuildAllowed;

    bool CanHit() => Time.Now > _lastHit && HitAllowed;

    /// <summary>Whether the cell lies in the adventure area, or the game mode forbids building.</summary>
    internal static bool IsProtected(Vector3Int cell) => WorldEntity.Instance is { modeData.noBuilding: true } || WorldEntity.IsInsideAdventureAreaClient(cell);

    /// <summary>Returns true and tells the player if the cell is protected.</summary>
    internal static bool RefuseBreaking(Vector3Int cell) => Refuse(cell, static texts => texts.cantHitBlockAdventure);

    internal static bool RefuseBuilding(Vector3Int cell) => Refuse(cell, static texts => texts.cantBuildBlockAdventure);

    static bool Refuse(Vector3Int cell, Func<LocalizationData, string> message)
    {
        if (!IsProtected(cell))
            return false;
        LocalPlayer.Instance?.playerInterface.privateMessageView.SendPrivateMessage(message(LocalizationManager.GetLocalizeData()));
        return true;
    }

    static bool IsExcluded(Vector3Int cell, Vector3Int restriction) => restriction != default && cell != restriction;
}
