namespace Tamberlyn.Game;

/// <summary>The blocks that the player's body is in, and swimming.</summary>
public sealed partial class PlayerEntity
{
    const float StandingEyeHeight = 1.57f;
    const float CrouchedEyeHeight = 1.27f;

    /// <summary>At the surface the eyes rest this far above the water. The player keeps swimming until they are <see cref="MaxFloatingEyeHeight"/> above it.</summary>
    const float FloatingEyeHeight = 0.2f;
    const float MaxFloatingEyeHeight = 0.5f;

    /// <summary>Raised on every peer near the player when the player dives into water.</summary>
    public event Action? EnteredWater;

    float EyeHeight => stateData.isCrouched ? CrouchedEyeHeight : StandingEyeHeight;

    public Vector3 EyePosition => Transform.Position + new Vector3(0, EyeHeight, 0);

    /// <summary>The cell below the eyes, which holds the pressure plate or trap that the player stands on.</summary>
    public Vector3Int StandingCell => Vector3Int.CellOf(EyePosition) + Vector3Int.Down;

    /// <summary>The block in the cell of the eyes, or that many cells above it.</summary>
    internal ushort GetBlockAtEyes(int offsetY = 0) => BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(EyePosition) + Vector3Int.Up * offsetY);

    /// <summary>Whether the cell of the eyes or the one below holds the block.</summary>
    internal bool IsBodyIn(int blockId) => GetBlockAtEyes() == blockId || GetBlockAtEyes(-1) == blockId;

    /// <summary>The player starts swimming when the eyes enter water or lava, and keeps swimming while floating at the surface.</summary>
    internal void UnderwaterPhysicsCheck()
    {
        var (eyes, controller) = (EyePosition, Local?.controller);
        var isSubmerged = IsLiquid(eyes);
        var isFloating = !isSubmerged && stateData.isSwim && IsLiquid(eyes - new Vector3(0, MaxFloatingEyeHeight, 0));
        // Swimming against the shore makes the player jump out of the water.
        if (isFloating && controller is { isHasHorizontalCollisionBefore: true, playerMoveState: PlayerMoveState.Swim })
        {
            controller.ForceJump();
            isFloating = false;
        }
        controller?.floatingHeight = isFloating || isSubmerged && !IsLiquid(eyes + Vector3.UnitY) ? GetSurface(eyes, isSubmerged) + FloatingEyeHeight - EyeHeight : null;
        SetSwimming(isSubmerged || isFloating);
    }

    void SetSwimming(bool value)
    {
        if (stateData.isSwim == value)
            return;
        stateData.isSwim = value;
        Local?.OnSwimmingChanged(value);
        if (!value)
            return;
        if (GetBlockAtEyes() != BlockDataBase.WaterID || !WorldEntity.IsGameReady)
            return;
        BlockUtil.SpawnBlockParticles(BlockDataBase.WaterID, Vector3Int.CellOf(EyePosition), EyePosition);
        SafeEvent.Raise(EnteredWater);
    }

    /// <summary>The Y of the liquid surface near the eyes.</summary>
    static float GetSurface(Vector3 eyes, bool isSubmerged) => Vector3Int.CellOf(isSubmerged ? eyes : eyes - new Vector3(0, MaxFloatingEyeHeight, 0)).Y + 0.5f;

    internal static bool IsLiquid(Vector3 point) => IsLiquid(Vector3Int.CellOf(point));

    /// <summary>Plants of the sea stand in water.</summary>
    internal static bool IsLiquid(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { IsLiquidRelated: true };
}
