using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// Shows a building template as a ghost that can be moved and rotated, and turns it into real blocks, at once or block by block.
/// The world scene has one. Its position is the cell of the template's pivot.
/// </summary>
public sealed partial class TemplatePreviewMesher : Component
{
    /// <summary>The ghost may be sunk this many cells below the surface.</summary>
    const int MaxDepth = 2;

    /// <summary>From the camera of a player who carries the ghost to the middle of a building without size.</summary>
    const float CarryDistance = 2;

    static readonly Color placementColor = new(1, 1, 1, 0.8f);
    static readonly Color markerColor = new(1, 0.78f, 0.15f, 0.4f);

    public static TemplatePreviewMesher? instance;
    public static bool isDebug;

    public float _maxDistanceFromPlayer = 50;

    /// <summary>In blocks. Higher than a house's roof.</summary>
    const int MaxRise = 8;

    /// <summary>The product that was shown last; null for a bare structure.</summary>
    public BuildingProductData? buildingInfo;

    BuildingGhost ghost = null!;

    /// <summary>The foundation that the building gets where it is now. It isn't rotated.</summary>
    BuildingGhost foundation = null!;
    (StructureData? Structure, Vector3Int Origin, int Rotation) foundationSite;

    readonly BuildingView view = new();

    Camera _camera = null!;
    StructureData? _structure;
    int _rotation;

    public bool isSpawned => _structure is not null;

    /// <summary>The player is choosing the building's position.</summary>
    bool IsPositioning => isSpawned && !IsManualActive && !orbitExpose && (_camera.Enabled || Player is { IsHoldingManualPreview: true });

    /// <summary>The ghost's blocks in build order.</summary>
    public IReadOnlyList<BuildingTemplateBlock> _blocks => ghost.Blocks;

    /// <summary>Quarter turns around the pivot, 0 to 3.</summary>
    public int Rotation => _rotation;

    static LocalPlayer? Player => LocalPlayer.Instance;

    static PlayerInterface? Hub => Player?.playerInterface;

    public static TemplatePreviewMesher Build()
    {
        var mesher = instance = new SceneObject(nameof(TemplatePreviewMesher)).Add<TemplatePreviewMesher>();
        mesher.ghost = BuildingGhost.Build(mesher.Transform);
        mesher.foundation = BuildingGhost.Build(mesher.Transform);
        mesher.manualActiveBlock = MarkerBox.Build("ManualActiveBlock", mesher.Transform, markerColor);
        var camera = mesher._camera = new SceneObject("PreviewCamera", mesher.Transform).Add<Camera>();
        (camera.Enabled, camera.IsMain, camera.PostProcessing, camera.CullingMask) = (false, true, true, RenderLayers.ThirdPersonMask);
        return mesher;
    }

    /// <summary>
    /// The first cell of a column that is open to the sky. What hangs high above the land and the player doesn't count, or others could lift the player and
    /// the building up there.
    /// </summary>
    public static int GetSunHeight(int x, int z)
    {
        if (LightGeneration.sunMap is not { } heights || BlockUtil.IsOutsideWorld(x, z))
            return 0;
        int height = heights[LightGeneration.GetColumnIndex(x, z)];
        var highest = (int)MathF.Max(PerlinNoise.GetHeightMap(x, z), Player?.StandingHeight ?? 0) + MaxRise;
        if (height <= highest)
            return height;
        height = highest;
        while (!IsOpen(height))
            height++;
        while (height > 1 && IsOpen(height - 1))
            height--;
        return height;

        bool IsOpen(int y) => LightGeneration.IsSunPass(BlockProvider.Get(x, y, z));
    }

    /// <summary>Whether at least one block of the template's lowest floor rests on solid ground near the surface.</summary>
    public static bool IsOnSolidGround(StructureData structure, Vector3Int origin, int rotation) =>
        BuildingHeight.GetBottomCells(structure, origin, rotation).Any(static cell => !BlockUtil.IsOutsideWorld(cell + Vector3Int.Down)
            && cell.Y + MaxDepth >= BuildingSite.GetGroundHeight(cell.X, cell.Z)
            && BlockProvider.GetData(cell.X, cell.Y - 1, cell.Z) is { type: BlockType.Solid, passability: BlockPassability.NotPassable });

    public void ShowPreview(BuildingProductData product, Vector3Int origin, bool placementMode, int layer = RenderLayers.Default)
    {
        ShowPreview(product.structure!, origin, placementMode, layer);
        buildingInfo = product;
    }

    /// <summary>Replaces the ghost, and ends any block-by-block build.</summary>
    /// <param name="placementMode">Puts the ghost on the ground and shows it through the preview camera. Otherwise it is an opaque model.</param>
    public void ShowPreview(StructureData structure, Vector3Int origin, bool placementMode, int layer = RenderLayers.Default)
    {
        CleanUp(unsubscribe: true);
        (_structure, buildingInfo) = (structure, null);
        ghost.Show(TemplateCell.GetAll(structure), layer);
        MoveTo(origin);
        SetColor(placementMode ? placementColor : Color.White);
        if (!placementMode)
            return;
        SetCameraActive(true);
        BringIntoReach();
        if (PlaceOnGround(structure))
        {
            ShowNeighbourChunks();
            SetPlayerVisualsEnabled(false);
            return;
        }
        StartForceHideCoroutine();
    }

    public void HidePreview()
    {
        SetCameraActive(false);
        DestroyVisualBlocks();
        _structure = null;
        MoveTo(default);
        RotatePreview(0);
        SetPlayerVisualsEnabled(true);
        CleanUp(unsubscribe: true);
    }

    /// <summary>Gives the screen back to the player and keeps the ghost, for a block-by-block build.</summary>
    public void HidePreviewManual()
    {
        SetCameraActive(false);
        SetPlayerVisualsEnabled(true);
        CleanUp(unsubscribe: false);
        SetColor(manualPreviewColor);
    }

    /// <summary>Cancels the placement at the end of the frame, after its caller has finished setting it up, and says that there is no room.</summary>
    public void StartForceHideCoroutine() => StartRoutine(ForceHide());

    public void RotatePreview(int rotation)
    {
        _rotation = CellState.GetQuarterTurns(rotation);
        ghost.Transform.LocalEuler = new(0, _rotation * 90, 0);
    }

    /// <summary>Moves the ghost, unless it would get too far from the player or rest on neither ground nor water.</summary>
    public void TryMove(Vector3 translation, int rotation)
    {
        if (_structure is null)
            return;
        var target = Transform.Position + translation;
        // Back to the player, it may go over a mountain out of reach.
        var isLeaving = GetDistance(target with { Y = Transform.Position.Y }) > GetDistance(Transform.Position);
        if (GetDistance(target) >= _maxDistanceFromPlayer || isLeaving && !NetworkManager.CanBuildIn(_blocks.Select(block => GetCell(block) + Vector3Int.CellOf(translation))))
            LogDebug("Too far away");
        else if (!IsOnSolidGround(_structure, Floor(target), rotation) && !BuildingHeight.IsAfloat(_structure, Floor(target), rotation))
            LogDebug("No support");
        else
            Move(translation);
    }

    /// <summary>Moves the ghost and raises or lowers it to the ground there.</summary>
    public void TryMoveOnGround(Vector3 translation, int rotation)
    {
        if (_structure is { } structure)
            TryMove(translation with { Y = BuildingHeight.Find(structure, GetBuildPos() + Vector3Int.CellOf(translation), rotation) - Transform.Position.Y }, rotation);
    }

    public void Move(Vector3 translation)
    {
        MoveTo(Transform.Position + translation);
        ShowNeighbourChunks();
    }

    public void MoveTo(Vector3 position) => Transform.Position = position;

    /// <summary>Moves the ghost to a column, onto the ground there. A ship moves on to open water if there is some beside it.</summary>
    public void MoveToGround(int x, int z)
    {
        var column = BuildingHeight.FindOpenWater(_structure!, new(x, 0, z), _rotation);
        MoveTo(column with { Y = BuildingHeight.Find(_structure!, column, _rotation) });
    }

    public void SetColor(Color color)
    {
        ghost.SetColor(color);
        foundation.SetColor(color);
    }

    public void DestroyVisualBlocks() => ghost.Clear();

    public void ClearBuildingInfo() => buildingInfo = null;

    public Vector3Int GetBuildPos() => Floor(Transform.Position);

    public Vector3 GetStructureLookTarget() => Transform.Position + new Vector3(0, 2, 0);

    /// <summary>The world cell of a ghost block.</summary>
    public Vector3Int GetCell(BuildingTemplateBlock block) => GetBuildPos() + TemplateCell.Rotate(block.Cell.Offset, _rotation);

    /// <summary>Places the camera of a player who carries the ghost.</summary>
    public void PlaceCamera(Camera camera, Vector3 lookDirection)
    {
        if (_structure is { } structure)
            view.Place(camera, GetBounds(structure), GetStructureLookTarget(), lookDirection, CarryDistance + ((Vector3)structure.SizeXYZ).Length());
    }

    /// <summary>Makes the game show the chunks that the preview camera sees.</summary>
    public void ForceMarkVisible() => Player?.SetChunkCamera(_camera);

    protected override void OnLateFrame()
    {
        UpdateFoundation();
        if (IsPositioning && _camera.Enabled && _structure is { } structure)
        {
            var distance = structure.sizeZ + 10;
            view.Place(_camera, GetBounds(structure), Transform.Position + Vector3.UnitY * (structure.sizeY - structure.sizeZ), new(0, -1, 1), distance * MathF.Sqrt(2));
        }
    }

    protected override void OnDestroy()
    {
        if (instance == this)
            instance = null;
    }

    static Vector3Int Floor(Vector3 position) => Vector3Int.Truncate(Vector3.Round(position, MidpointRounding.ToNegativeInfinity));

    static float GetDistance(Vector3 position) => Player is { } player ? Vector3.Distance(player.Entity.Transform.Position, position) : 0;

    static void LogDebug(string line)
    {
        if (isDebug)
            Log.Info(line);
    }

    static void SetPlayerVisualsEnabled(bool value)
    {
        Player?.Entity.SetHandObjectVisible(value);
        Hub?.SetEffectsEnabled(value);
    }

    static IEnumerator ForceHide()
    {
        yield return Wait.EndOfFrame;
        ManualBuildingCardView.Instance?.OnCancelButton();
        // The shop is closing, and would take the message with it.
        yield return Wait.Until(static () => !InputLock.Player.IsLocked);
        Hub?.ShowToolTip(LocalizationManager.GetLocalizeData().cantBuildHere);
    }

    CellBox GetBounds(StructureData structure)
    {
        var near = TemplateCell.Rotate(default(Vector3Int) - structure.PivotXYZ, _rotation);
        return CellBox.Around(GetBuildPos() + near, GetBuildPos() + TemplateCell.Rotate(structure.SizeXYZ - new Vector3Int(1, 1, 1) - structure.PivotXYZ, _rotation));
    }

    /// <summary>Shows the foundation while the player chooses the position. Once that is chosen, real blocks take its place.</summary>
    void UpdateFoundation()
    {
        var site = IsPositioning ? (_structure, GetBuildPos(), _rotation) : default;
        if (site == foundationSite)
            return;
        foundationSite = site;
        if (foundationSite is ({ } structure, var origin, var rotation))
            foundation.Show(GetSiteCells(structure, origin, rotation).Where(static cell => cell.BlockId != BlockDataBase.AirID), RenderLayers.Default);
        else
            foundation.Clear();
    }

    void SetCameraActive(bool value)
    {
        view.Reset();
        _camera.Enabled = value;
        if (value)
            ForceMarkVisible();
        else
            Player?.SetChunkCamera(null);
    }

    /// <summary>A guest who looks along a diagonal would see the far side of a large building out of reach.</summary>
    void BringIntoReach()
    {
        if (Player is not { } player)
            return;
        var (start, way) = (Transform.Position, (player.Entity.Transform.Position - Transform.Position) with { Y = 0 });
        for (var share = 0.05f; share < 0.5f && !NetworkManager.CanBuildIn(_blocks.Select(GetCell)); share += 0.05f)
            MoveTo(Floor(start + way * share));
    }

    /// <summary>Raises the ghost until it stands on solid ground. A ghost that starts in the air, as over a slope, is lowered first.</summary>
    bool PlaceOnGround(StructureData structure)
    {
        var origin = GetBuildPos();
        var surface = BuildingSite.GetGroundHeight(origin.X, origin.Z);
        for (var y = Math.Min(origin.Y, surface); y <= surface; y++)
            if (IsOnSolidGround(structure, origin with { Y = y }, 0))
            {
                MoveTo(origin with { Y = y });
                return true;
            }
        return false;
    }

    /// <summary>Requests meshes for the chunks around the ghost that the player has not looked at yet.</summary>
    void ShowNeighbourChunks()
    {
        var origin = GetBuildPos();
        foreach (var offset in new CellBox(new(-2, -1, -2), new(2, 1, 2)))
            if (origin + offset * 16 is var cell && !BlockUtil.IsOutsideWorld(cell) && ChunkProvider.TryGetChunk(cell) is { isSpawned: true, isRaycasted: false } chunk)
                Player?.RequestChunkMesh(chunk);
    }
}
