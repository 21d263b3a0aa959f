namespace Tamberlyn.Game;

/// <summary>The reactions to surrounding blocks: swimming, portals, and waiting for the ground to generate.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>In blocks. More than the width of a portal and the cell before it.</summary>
    const float PortalExitRadius = 2.5f;

    /// <summary>Whoever has arrived in a narrow room can go back then.</summary>
    const float PortalRestSeconds = 5;

    /// <summary>How far a new block must reach into the body to move it. Blocks may be placed closely around a player.</summary>
    const float MinEnclosingOverlap = 0.2f;

    /// <summary>How far new blocks may move a player, who would otherwise be lifted with every layer of a hostile heap. Beyond that, the blocks give way.</summary>
    const float MaxEscapeDistance = 4;

    /// <summary>How far away open land may be, in blocks.</summary>
    const int MaxDetour = 32;

    /// <summary>Escapes from new blocks within this time count as one.</summary>
    const float EscapeMemorySeconds = 30;

    /// <summary>The player is told about the end of the world this many blocks before it, and again after having been twice as far away.</summary>
    const float WorldEndDistance = 6;

    readonly GroundWait ground = new();

    /// <summary>Where the player was before the last escapes from new blocks, and where they ended.</summary>
    Vector3 escapeOrigin, escapeEnd;
    float escapeForgottenAt;
    bool isEnclosedByOthers, isAtWorldEnd;

    /// <summary>Where a portal brought the player, and when others take the player again who hasn't left this position. Whoever keeps walking could be sent straight back.</summary>
    (Vector3 Position, float End)? portalArrival;

    /// <summary>The player has just arrived where others arrive too, perhaps inside one of them.</summary>
    internal bool isAtSharedSpawn;

    internal void OnSwimmingChanged(bool isSwimming)
    {
        if (controller.playerMoveState != PlayerMoveState.Fly)
            SetMoveState(isSwimming ? PlayerMoveState.Swim : GroundMoveState);
        if (isSwimming)
            SetCrouched(false);
    }

    /// <summary>Tints the view while the camera is in water or lava.</summary>
    void UnderwaterScreenCheck()
    {
        if (!camera.Exists())
            return;
        var view = playerInterface.mainView;
        var block = IsNotNormalPlayer ? BlockDataBase.AirID : BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(camera.Transform.Position));
        view.underlavaUI.SetActive(block == BlockDataBase.LavaID);
        var isInWater = block == BlockDataBase.WaterID || BlockDataBase.Get(block) is { shape: BlockShape.SeaPlant };
        if (isInWater == view.underwaterUI.ActiveSelf)
            return;
        view.underwaterUI.SetActive(isInWater);
        SafeEvent.Raise(OnWaterEvent, isInWater);
    }

    /// <summary>Nothing can be seen there, so whoever walks, swims or flies on would not know what stops them.</summary>
    void AnnounceWorldEnd()
    {
        if (Entity.Runner is null || !Entity.IsLoaded)
            return;
        var position = Entity.Transform.Position;
        var opposite = new Vector3(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ) - position;
        var distance = MathF.Min(MathF.Min(position.X, position.Z), MathF.Min(opposite.Y, MathF.Min(opposite.X, opposite.Z)));
        var isNear = distance < (isAtWorldEnd ? 2 : 1) * WorldEndDistance;
        if (isNear && !isAtWorldEnd)
            ShowToolTip(LocalizationManager.GetLocalizeData().worldEnds);
        isAtWorldEnd = isNear;
    }

    void TryUsePortal()
    {
        if (NeedTeleport || Entity.isNetDied)
            return;
        if (portalArrival is { } last && (Vector3.Distance(Entity.Transform.Position, last.Position) > PortalExitRadius || Time.Now > last.End))
            portalArrival = null;
        if (portalArrival is not null || !Entity.IsBodyIn(BlockDataBase.PortalID) || WorldEntity.Instance is not { } world || !world.Portals.GetRandomSuitablePortal(Entity.StandingCell, out var arrival))
            return;
        PerformTeleport(arrival);
        BeginArrival();
        portalArrival = (arrival, Time.Now + PortalRestSeconds);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(BlockDataBase.Get(BlockDataBase.PortalID)!.use, arrival);
    }

    /// <summary>Freezes the player until the ground has been generated.</summary>
    void TryGetOutOfUndergroundFalling()
    {
        if (!ground.isTryToGetOutFromUnderground)
            return;
        ground.Update(Entity.Transform.Position);
        if (!ground.isTryToGetOutFromUnderground && !NeedTeleport)
            MakeRoom();
        if (!_movementLocked)
            controller.Restrict(ground.isTryToGetOutFromUnderground);
    }

    /// <summary>Another player's building, a growing tree or falling sand can put a block where the player stands, who then moves out of it.</summary>
    internal void MakeRoomIfEnclosed(Vector3Int newBlock)
    {
        if (_movementLocked || Entity.isNetDied || Entity.IsInVehicle || Entity.IsMounted)
            return;
        var half = controller.size / 2;
        var overlap = half + new Vector3(0.5f) - Vector3.Abs(Entity.Transform.Position + new Vector3(0, half.Y, 0) - newBlock);
        if (!Vector3.GreaterThanAll(overlap, new(MinEnclosingOverlap)))
            return;
        // One's own building stays whole.
        isEnclosedByOthers |= TemplatePreviewMesher.instance is not { IsWriting: true };
        ground.RequestRoomCheck();
        ground.Begin();
    }

    /// <summary>Moves the player out of blocks and, at a shared spawn position, out of other players and liquids.</summary>
    void MakeRoom()
    {
        var (position, size) = (Entity.Transform.Position, controller.size);
        if (isAtSharedSpawn && ArrivalPlacement.FindBesideOthers(Entity) is var (free, rotation))
            PerformTeleport(free, rotation);
        else if (ground.TakeRoomCheck() && BodyPlacement.OverlapsBlocks(position, size))
        {
            if (!isEnclosedByOthers || !TryClearBody(position, size))
                Escape(isRoomFar: Vector3.Distance(BodyPlacement.FindRoom(position, size), position) > MaxEscapeDistance);
        }
        else if (isAtSharedSpawn && PlayerEntity.IsLiquid(Entity.EyePosition))
            Escape(isRoomFar: true);
        isAtSharedSpawn = false;
        // More blocks may arrive before the escape is over.
        isEnclosedByOthers &= NeedTeleport;
    }

    /// <summary>Moves the player to the nearest room or, if somebody has built a tower where the player arrives, to open land beside it.</summary>
    void Escape(bool isRoomFar)
    {
        var (position, cell) = (Entity.Transform.Position, Entity.StandingCell);
        var isTrap = isRoomFar && !WorldEntity.Instance!.Edits.IsUntouched(cell, Vector3Int.One);
        if (isTrap && RespawnPointFinder.FindOpenLandNear(cell, MaxDetour) is { } land)
            MoveToLand(land);
        else if (!isTrap || !TryClearBody(position, controller.size))
            FixY(position, new Vector2(_rotationX, _rotationY));
    }

    /// <summary>Removes the new blocks around the body if the way out of them is too long and the player may build here.</summary>
    bool TryClearBody(Vector3 position, Vector3 size)
    {
        if (Time.Now >= escapeForgottenAt)
            escapeOrigin = position;
        // Whoever has walked on may still be on top of the heap.
        else if (Vector3.Distance(position, escapeEnd) > MaxEscapeDistance / 2)
            escapeOrigin = position with { Y = Math.Min(position.Y, escapeOrigin.Y) };
        (escapeEnd, escapeForgottenAt) = (BodyPlacement.FindRoom(position, size), Time.Now + EscapeMemorySeconds);
        if (Vector3.Distance(escapeEnd, escapeOrigin) <= MaxEscapeDistance)
            return false;
        var cells = BodyPlacement.GetCells(position, size);
        if (cells.Exists(PlayerActions.IsProtected))
            return false;
        foreach (var cell in cells)
            if (BlockUtil.IsNotAir(BlockProvider.Get(cell)))
                NetworkManager.SendUpdateBlockOthers(cell, 0, BlockDataBase.AirID, dropReplaced: false);
        return true;
    }
}
