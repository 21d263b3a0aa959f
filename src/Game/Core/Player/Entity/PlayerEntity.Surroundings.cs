namespace Tamberlyn.Game;

/// <summary>The local player's reactions to surrounding blocks: swimming, portals, and waiting for the ground to generate.</summary>
public sealed partial class PlayerEntity
{
    const float StandingEyeHeight = 1.57f;
    const float CrouchedEyeHeight = 1.27f;

    /// <summary>At the surface the eyes rest this far above the water. The player keeps swimming until they are <see cref="MaxFloatingEyeHeight"/> above it.</summary>
    const float FloatingEyeHeight = 0.2f;
    const float MaxFloatingEyeHeight = 0.5f;

    /// <summary>How long to wait for the ground to generate.</summary>
    const float GroundTimeoutSeconds = 63;

    /// <summary>True while the ground under the player has not been generated.</summary>
    bool isTryToGetOutFromUnderground = true;
    float groundWaitSeconds;

    /// <summary>The player was moved to a free position, but a chunk there may have been incomplete.</summary>
    bool mustRecheckRoom;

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
        if (NeedTeleport || isNetDied || !IsBodyIn(BlockDataBase.PortalID) || WorldEntity.Instance is not { } world || !world.GetRandomSuitablePortal(StandingCell, out var arrival))
            return;
        PerformTeleport(arrival);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(BlockDataBase.Get(BlockDataBase.PortalID)!.use, arrival);
    }

    /// <summary>The Y of the liquid surface near the eyes.</summary>
    static float GetSurface(Vector3 eyes, bool isSubmerged) => Vector3Int.CellOf(isSubmerged ? eyes : eyes - new Vector3(0, MaxFloatingEyeHeight, 0)).Y + 0.5f;

    static bool IsLiquid(Vector3 point) => BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(point)) is BlockDataBase.WaterID or BlockDataBase.LavaID;

    void WaitForGround() => (isTryToGetOutFromUnderground, groundWaitSeconds) = (true, 0);

    /// <summary>Freezes the player until the chunks that its body touches, and those just below, have been generated.</summary>
    void TryGetOutOfUndergroundFalling()
    {
        if (!isTryToGetOutFromUnderground || !controller.Exists())
            return;
        isTryToGetOutFromUnderground = groundWaitSeconds < GroundTimeoutSeconds && IsAnyChunkNear(blocksBelow: 4, static chunk => !chunk.isWasOnceCompleted);
        if (isTryToGetOutFromUnderground)
            groundWaitSeconds += Time.Delta;
        else if ((groundWaitSeconds > 0 || mustRecheckRoom) && !NeedTeleport)
        {
            // Generation may have put a tree or a wall where the player is.
            mustRecheckRoom = false;
            if (BodyPlacement.OverlapsBlocks(Transform.Position, controller.size))
                FixY(Transform.Position, new Vector2(_rotationX, _rotationY));
        }
        if (!_movementLocked)
            controller.Restrict(isTryToGetOutFromUnderground);
    }

    /// <summary>
    /// A chunk that is being streamed in holds bare terrain until the saved edits are applied, so a player who moved meanwhile
    /// would fall through built floors and bridges.
    /// </summary>
    bool IsTouchingUnfinishedChunk() => IsAnyChunkNear(blocksBelow: 2, static chunk => chunk is { isTaskProcessingSyncPoint1: true, isWasOnceCompleted: false });

    /// <summary>Tests the chunks around the body: one block to each side, two above the feet and the given number below.</summary>
    bool IsAnyChunkNear(int blocksBelow, Predicate<Chunk> isMatch)
    {
        var feet = Vector3Int.CellOf(Transform.Position);
        for (var corner = 0; corner < 8; corner++)
        {
            var cell = feet + new Vector3Int((corner & 1) == 0 ? -1 : 1, (corner & 2) == 0 ? -blocksBelow : 2, (corner & 4) == 0 ? -1 : 1);
            if (!BlockUtil.IsOutsideWorld(cell) && ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { } chunk && isMatch(chunk))
                return true;
        }
        return false;
    }
}
