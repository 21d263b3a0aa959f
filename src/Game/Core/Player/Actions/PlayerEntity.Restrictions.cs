namespace Tamberlyn.Game;

/// <summary>Limits that the tutorial and the in-world builder put on the local player.</summary>
public sealed partial class PlayerEntity
{
    // The only cell in which the player may build or hit; zero for no restriction.
    Vector3Int buildRestrictedToBlock;
    Vector3Int destroyRestrictedToBlock;

    /// <summary>Raised with the id and cell of each block that the local player places.</summary>
    public event Action<int, Vector3Int>? BlockBuildByPlayer;

    public bool BuildAllowed { get; set; } = true;

    public bool HitAllowed { get; set; } = true;

    /// <summary>The player is positioning a building preview, and moves without collision meanwhile.</summary>
    public bool IsHoldingManualPreview { get; set; }

    /// <summary>The player is in a building tool rather than in normal play, and can't be hurt.</summary>
    public bool IsNotNormalPlayer => IsHoldingManualPreview;

    public void RestrictBuild(Vector3Int cell) => buildRestrictedToBlock = cell;

    public void UnRestrictBuild() => buildRestrictedToBlock = default;

    public void RestrictDestroy(Vector3Int cell) => destroyRestrictedToBlock = cell;

    public void UnRestrictDestroy() => destroyRestrictedToBlock = default;

    public void SetFlyRestriction(bool state) => ForceDisableFly = state;

    public bool CanBuild() => Time.Now > _lastBuild && BuildAllowed;

    public bool CanHit() => Time.Now > _lastHit && HitAllowed;

    static bool IsExcluded(Vector3Int cell, Vector3Int restriction) => restriction != default && cell != restriction;
}
