namespace Tamberlyn.Game;

/// <summary>The local player's reactions to surrounding blocks: swimming, portals, and waiting for the ground to generate.</summary>
public sealed partial class PlayerEntity
{
    const float StandingEyeHeight = 1.57f;
    const float CrouchedEyeHeight = 1.27f;

    /// <summary>At the surface the eyes rest this far above the water. The player keeps swimming until they are <see cref="MaxFloatingEyeHeight"/> above it.</summary>
    const float FloatingEyeHeight = 0.2f;
    const float MaxFloatingEyeHeight = 0.5f;

    /// <summary>In blocks. More than the width of a portal and the cell before it.</summary>
    const float PortalExitRadius = 2.5f;

    /// <summary>How far a new block must reach into the body to move it. Blocks may be placed closely around a player.</summary>
    const float MinEnclosingOverlap = 0.2f;

    readonly GroundWait ground = new();

    /// <summary>Where a portal brought the player. None takes the player until it has left, or one who keeps walking could be sent straight back.</summary>
    Vector3? portalArrival;

    /// <summary>The player has just arrived where others arrive too, perhaps inside one of them.</summary>
    bool isAtSharedSpawn;

    /// <summary>Raised on every peer near the player when the player dives into water.</summary>
    public event Action? EnteredWater;

    float EyeHeight => stateData.isCrouched ? CrouchedEyeHeight : StandingEyeHeight;

    public Vector3 EyePosition => Transform.Position + new Vector3(0, EyeHeight, 0);

    /// <summary>The block in the cell of the eyes, or that many cells above it.</summary>
    ushort GetBlockAtEyes(int offsetY = 0) => BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(EyePosition) + Vector3Int.Up * offsetY);

    /// <summary>The player starts swimming when the eyes enter water or lava, and keeps swimming while floating at the surface.</summary>
    void UnderwaterPhysicsCheck()
    {
        var eyes = EyePosition;
        var isSubmerged = IsLiquid(eyes);
        var isFloating = !isSubmerged && stateData.isSwim && IsLiquid(eyes - new Vector3(0, MaxFloatingEyeHeight, 0));
        // Swimming against the shore makes the player jump out of the water.
        if (isFloating && controller is { isHasHorizontalCollisionBefore: true, playerMoveState: PlayerMoveState.Swim })
        {
            controller.ForceJump();
            isFloating = false;
        }
        if (controller.Exists())
            controller.floatingHeight = isFloating || isSubmerged && !IsLiquid(eyes + Vector3.UnitY) ? GetSurface(eyes, isSubmerged) + FloatingEyeHeight - EyeHeight : null;
        SetSwimming(isSubmerged || isFloating);
    }

    void SetSwimming(bool value)
    {
        if (stateData.isSwim == value)
            return;
        stateData.isSwim = value;
        if (controller is { playerMoveState: not PlayerMoveState.Fly })
            SetMoveState(value ? PlayerMoveState.Swim : GroundMoveState);
        if (!value)
            return;
        if (IsMine)
            SetCrouched(false);
        if (GetBlockAtEyes() != BlockDataBase.WaterID || !WorldEntity.IsGameReady)
            return;
        BlockUtil.SpawnBlockParticles(BlockDataBase.WaterID, Vector3Int.CellOf(EyePosition), EyePosition);
        SafeEvent.Raise(EnteredWater);
    }

    /// <summary>Tints the view while the camera is in water or lava.</summary>
    void UnderwaterScreenCheck()
    {
        if (playerInterface.OrNull()?.mainView is not { } view || !camera.Exists())
            return;
        var block = IsNotNormalPlayer ? BlockDataBase.AirID : BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(camera.Transform.Position));
        view.underlavaUI.SetActive(block == BlockDataBase.LavaID);
        var isInWater = block == BlockDataBase.WaterID || BlockDataBase.Get(block) is { shape: BlockShape.SeaPlant };
        if (isInWater == view.underwaterUI.ActiveSelf)
            return;
        view.underwaterUI.SetActive(isInWater);
        SafeEvent.Raise(OnWaterEvent, isInWater);
    }

    void TryUsePortal()
    {
        if (NeedTeleport || isNetDied)
            return;
        if (portalArrival is { } last && Vector3.Distance(Transform.Position, last) > PortalExitRadius)
            portalArrival = null;
        if (portalArrival is not null || !IsBodyIn(BlockDataBase.PortalID) || WorldEntity.Instance is not { } world || !world.GetRandomSuitablePortal(StandingCell, out var arrival))
            return;
        PerformTeleport(arrival);
        portalArrival = arrival;
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(BlockDataBase.Get(BlockDataBase.PortalID)!.use, arrival);
    }

    /// <summary>The Y of the liquid surface near the eyes.</summary>
    static float GetSurface(Vector3 eyes, bool isSubmerged) => Vector3Int.CellOf(isSubmerged ? eyes : eyes - new Vector3(0, MaxFloatingEyeHeight, 0)).Y + 0.5f;

    static bool IsLiquid(Vector3 point) => IsLiquid(Vector3Int.CellOf(point));

    internal static bool IsLiquid(Vector3Int cell) => BlockProvider.GetIgnorePerlin(cell) is BlockDataBase.WaterID or BlockDataBase.LavaID;

    /// <summary>Freezes the player until the ground has been generated.</summary>
    void TryGetOutOfUndergroundFalling()
    {
        if (!ground.isTryToGetOutFromUnderground || !controller.Exists())
            return;
        ground.Update(Transform.Position);
        if (!ground.isTryToGetOutFromUnderground && !NeedTeleport)
            MakeRoom();
        if (!_movementLocked)
            controller.Restrict(ground.isTryToGetOutFromUnderground);
    }

    /// <summary>Another player's building, a growing tree or falling sand can put a block where the player stands, who then moves out of it.</summary>
    internal void MakeRoomIfEnclosed(Vector3Int newBlock)
    {
        if (!controller.Exists() || _movementLocked || isNetDied || IsInVehicle || IsMounted)
            return;
        var half = controller.size / 2;
        var overlap = half + new Vector3(0.5f) - Vector3.Abs(Transform.Position + new Vector3(0, half.Y, 0) - newBlock);
        if (!Vector3.GreaterThanAll(overlap, new(MinEnclosingOverlap)))
            return;
        ground.RequestRoomCheck();
        ground.Begin();
    }

    /// <summary>Moves the player out of blocks and, at a shared spawn position, out of other players.</summary>
    void MakeRoom()
    {
        if (isAtSharedSpawn && ArrivalPlacement.FindBesideOthers(this) is var (position, rotation))
            PerformTeleport(position, rotation);
        else if (ground.TakeRoomCheck() && BodyPlacement.OverlapsBlocks(Transform.Position, controller!.size))
            FixY(Transform.Position, new Vector2(_rotationX, _rotationY));
        isAtSharedSpawn = false;
    }
}
