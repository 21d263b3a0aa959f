using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Building block by block: a marker offers the next block, and the player places it or any other ghost block.</summary>
public sealed partial class TemplatePreviewMesher
{
    public Color manualPreviewColor = new(9, 9, 8, 0.3f);

    /// <summary>Seconds in which the player turns towards the next block.</summary>
    public float rotationTime = 0.3f;

    /// <summary>Minimum seconds between two placed blocks.</summary>
    public float buildBlockDelay = 0.2f;

    readonly BlockUtil.BlockWalker walker = new();

    MarkerBox manualActiveBlock = null!;
    Routine? buildingRoutine;
    float lastBuildTime = float.NegativeInfinity;

    /// <summary>The blocks of the building that stood there before the player began.</summary>
    int standingCount;

    /// <summary>Raised when the completion orbit ends.</summary>
    public event Action? OnSuccessfulManualBuild;

    /// <summary>Raised with the placed share of the blocks, from 0 to 1.</summary>
    public event Action<float>? OnBlockPlaced;

    /// <summary>The share of the building that was left for the player to build, from 0 to 1. Only that much of its experience is earned.</summary>
    public float BuiltShare { get; private set; } = 1;

    public bool IsManualActive => buildingRoutine is not null;

    bool HasJustBuilt => Time.Now - lastBuildTime < 2 * buildBlockDelay;

    /// <summary>The block that the marker stands on.</summary>
    public BuildingTemplateBlock? NextBlock => IsManualActive && (uint)currentBlock < (uint)_blocks.Count ? _blocks[currentBlock] : null;

    public void StartManualBuilding(string title, Currency price)
    {
        CleanUp(unsubscribe: false);
        CountStandingBlocks();
        Hub?.manualProgressView.Show(title, price);
        UpdateProgressBar();
        currentBlock = Player is { } player ? ChooseNextBlock(player.Entity.Transform.Position) : 0;
        buildingRoutine = StartRoutine(BuildManually());
    }

    /// <summary>Call it before the first block is placed.</summary>
    public void CountStandingBlocks()
    {
        standingCount = _blocks.Count(IsInWorld);
        UpdateBuiltShare();
    }

    public void StopManualBuilding()
    {
        currentBlock = 0;
        Player?.IsHoldingManualPreview = false;
        StopRoutine(buildingRoutine);
        buildingRoutine = null;
    }

    /// <param name="unsubscribe">Also removes every subscriber of <see cref="OnSuccessfulManualBuild"/>.</param>
    public void CleanUp(bool unsubscribe)
    {
        StopManualBuilding();
        manualActiveBlock.Hide();
        if (unsubscribe)
            OnSuccessfulManualBuild = null;
    }

    /// <summary>The marked block if the ray meets it anywhere, or else the nearest ghost block in front of the real ones.</summary>
    public BuildingTemplateBlock? Raycast(Ray ray, float maxDistance)
    {
        var (origin, marked) = (GetBuildPos(), NextBlock);
        BuildingTemplateBlock? nearest = null;
        var isBehindWall = false;
        walker.Init(ray.Origin, ray.Direction, isExact: true);
        for (var cell = Vector3Int.CellOf(ray.Origin); Vector3.Distance(cell, ray.Origin) <= maxDistance; cell = walker.MakeStep())
        {
            if (ghost.Find(TemplateCell.Rotate(cell - origin, -_rotation)) is { IsActive: true } block)
            {
                if (block == marked)
                    return block;
                if (!isBehindWall)
                    nearest ??= block;
            }
            isBehindWall |= IsSolid(cell);
        }
        return nearest;
    }

    /// <summary>Whether an action places a block of the building. Shortly after a placement the aim need not be on the ghost.</summary>
    public bool CanBuild(HitInfo hit) => IsManualActive && (hit.previewBlock is not null || HasJustBuilt);

    /// <summary>Places a ghost block, or the marked one for null. Outside creative play it costs one such block.</summary>
    public void AutoPlaceBlock(BuildingTemplateBlock? block)
    {
        if (Time.Now - lastBuildTime < buildBlockDelay || Player is not { } player)
            return;
        block ??= NextBlock;
        if (block is null)
        {
            Log.Error("Unexpected behaviour detected in manual building");
            return;
        }
        lastBuildTime = Time.Now;
        if (!block.IsActive || PlayerActions.RefuseBuilding(GetCell(block)))
            return;
        if (!NetworkManager.CanBuildIn([GetCell(block)]))
        {
            Hub?.ShowToolTip(LocalizationManager.GetLocalizeData().fishingTooFar);
            return;
        }
        if (!IsInWorld(block))
        {
            if (!CheckSupport(block) || !TryPay(player, block.Block))
                return;
            changes.Clear();
            block.Cell.AddChanges(changes, GetBuildPos(), _rotation);
            if (changes is [{ IsValid: true } main, ..])
                NetworkManager.AnnounceItemUse(main.Position, block.Block);
            foreach (var change in changes.Where(static change => change.IsValid))
                NetworkManager.SendUpdateBlockOthers(change.Position, change.State, change.Block, dropReplaced: true);
            player.Entity.Audio_PlaceBlock(block.Block);
            player.Actions.AnimateBuildWithCd();
            player.Actions.CountPlacedBlock(block.Block, GetCell(block));
        }
        ghost.MarkPlaced(block);
        UpdateProgressBar();
    }

    public void TurnPlayerToNextBlock()
    {
        if (NextBlock is { } block)
            Player?.SmoothRotateTo(GetCell(block), rotationTime);
    }

    public void UpdateProgressBar()
    {
        if (_blocks.Count == 0 || Hub?.manualProgressView is not { } view)
            return;
        var ratio = (float)ghost.PlacedCount / _blocks.Count;
        if (ratio != view.FillAmount)
            SafeEvent.Raise(OnBlockPlaced, ratio);
        view.UpdateFill(ghost.PlacedCount, _blocks.Count);
    }

    /// <summary>Counts the blocks that are already in the world as placed.</summary>
    public void RecalculateProgress()
    {
        foreach (var block in _blocks)
            if (IsInWorld(block))
                ghost.MarkPlaced(block);
    }

    void UpdateBuiltShare() => BuiltShare = 1 - (float)standingCount / Math.Max(_blocks.Count, 1);

    static bool IsSolid(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell) && BlockProvider.Get(cell) is var id && !BlockUtil.IsAir(id)
        && BlockDataBase.Get(id) is { passability: BlockPassability.NotPassable };

    static bool TryPay(LocalPlayer player, BlockData block)
    {
        if (WorldEntity.Instance is not { modeData.noCreative: true } || player.QuickBar.Remove(block, 1) || player.Inventory.Remove(block, 1))
            return true;
        Hub?.ShowToolTip(LocalizationManager.GetLocalizeData().notEnoughResources);
        AudioManager.Instance.PlaySound(Assets.Load<AudioClip>("Sounds/Interface/cant_place"));
        return false;
    }

    /// <summary>
    /// Whether the block is in place, also in a chunk that isn't generated yet, as when the player comes back far from the building. A cell outside the
    /// world counts as done, since nothing can be placed there.
    /// </summary>
    bool IsInWorld(BuildingTemplateBlock block) =>
        GetCell(block) is var cell && (BlockUtil.IsOutsideWorld(cell) || WorldEntity.Instance!.Edits.GetExpectedBlock(cell) == block.blockId);

    bool IsSupported(BuildingTemplateBlock block)
    {
        if (block.Block.isCanFly)
            return true;
        var (cell, state, _) = block.Cell.ToWorld(GetBuildPos(), _rotation);
        var isOnWall = block.Block.isUseSpecialWallAttachement && !CellState.IsUpper(state);
        return IsSolid(cell + (isOnWall ? FaceUtil.SideOffsets[CellState.GetQuarterTurns(state)] : Vector3Int.Down));
    }

    /// <summary>When only unsupported blocks are left they are accepted, or the building could never be finished.</summary>
    bool CheckSupport(BuildingTemplateBlock block)
    {
        if (IsSupported(block) || !_blocks.Any(IsPlaceable))
            return true;
        Hub?.ShowToolTip(LocalizationManager.GetLocalizeData().thisBlockNeedAttachment);
        AudioManager.Instance.PlaySoundError();
        return false;
    }

    IEnumerator BuildManually()
    {
        // The caller stores this routine only after its first step.
        do
        {
            UpdateMarker();
            yield return null;
        }
        // Somebody else may have placed the last block, and the orbit around the building takes the controls away.
        while (ghost.PlacedCount < _blocks.Count || !HasJustBuilt && Player is { } player && Vector3.Distance(player.Entity.Transform.Position, GetBuildPos()) > _maxDistanceFromPlayer);
        ClearRooms(_rotation);
        ConfirmCompleteBuilding();
    }

    void UpdateMarker()
    {
        if (currentBlock >= _blocks.Count)
            return;
        var block = _blocks[currentBlock];
        if (block.IsActive && !IsInWorld(block))
        {
            var isMissing = IsMissing(block.Block);
            if (isMissing && Time.Now >= nextChoice)
            {
                nextChoice = Time.Now + MissingBlockInterval;
                currentBlock = ChooseNextBlock(GetCell(block));
                block = _blocks[currentBlock];
                isMissing = IsMissing(block.Block);
            }
            manualActiveBlock.Transform.Position = GetCell(block);
            manualActiveBlock.Show();
            Hub?.manualProgressView.SetNextBlock(block.Block, isMissing);
            return;
        }
        ghost.MarkPlaced(block);
        UpdateProgressBar();
        currentBlock = ChooseNextBlock(GetCell(block));
        // Not if somebody else goes on with the building, while the player may be on a bridge far away.
        if (HasJustBuilt)
            TurnPlayerToNextBlock();
        LogDebug("Placed right block, continuing");
    }
}
