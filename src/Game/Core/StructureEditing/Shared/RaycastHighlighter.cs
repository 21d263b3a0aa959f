namespace Tamberlyn.Game;

/// <summary>The cursor of both editors: marks the cell under the pointer, and fills or empties the box that is dragged from it.</summary>
public sealed class RaycastHighlighter : Component
{
    const int NoButton = -1;
    const float IndicatorsOpacity = 0.35f;
    const float PreviewScale = 0.7f;

    static readonly Color fillColor = new(0.35f, 0.75f, 1);
    static readonly Color removeColor = new(1, 0.25f, 0.2f);

    BuilderInterface ui = null!;
    Func<Vector3Int, bool> isBlock = null!;
    BuilderMarker highlightObject = null!;
    BuilderMarker pivotVisual = null!;
    BlockMeshView preview = null!;
    BuilderBlock? previewBlock;
    Vector3Int firstCell, cell;

    /// <summary>The mouse button that is dragging a box. A touch acts as button 0.</summary>
    int selectionButton = NoButton;

    bool IsRemoving => selectionButton == 1 || ui.BuildMode == BuilderMode.Destroy;

    public static void Build(BuilderInterface ui)
    {
        var cursor = new SceneObject(nameof(RaycastHighlighter)).Add<RaycastHighlighter>();
        cursor.ui = ui;
        // In pivot mode the ray passes through the blocks, to the floor under them.
        cursor.isBlock = cell => !ui.IsPivotMode && ui.Spawner.BlockDictionary.ContainsKey(cell);
        cursor.highlightObject = new("Cursor", PrimitiveMeshes.Cube, cursor.Transform);
        cursor.pivotVisual = new("Pivot", PrimitiveMeshes.Cube, cursor.Transform);
        cursor.pivotVisual.SetColors(Theme.Current.gold.WithAlpha(0.5f), Theme.Current.gold);
        cursor.preview = BlockMeshView.Build("Preview", cursor.Transform);
        cursor.preview.Transform.LocalScale = new(PreviewScale);
    }

    /// <summary>Whether the pointer is over the interface, which keeps it from the 3D view.</summary>
    public static bool IsIgnoreRaycastUI() => EventSystem.RaycastAll(Input.MousePosition).Count > 0;

    protected override void OnLateFrame()
    {
        var isVisible = false;
        if (ui.InteractionEnabled && ui.BuildMode != BuilderMode.Camera && Camera.Main is { } camera)
            isVisible = UpdateSelection(camera.ScreenPointToRay(Input.MousePosition));
        else
            selectionButton = NoButton;
        ShowCursor(isVisible);
        pivotVisual.Root.SetActive(ui.ShowPivot);
        // A pole that sticks out of the block in its cell.
        pivotVisual.SetBounds(ui.Spawner.pivotStructure + Vector3.UnitY * 0.8f, new(0.2f, 1.6f, 0.2f));
    }

    protected override void OnDestroy()
    {
        highlightObject.Dispose();
        pivotVisual.Dispose();
    }

    /// <summary>Returns whether there is a cell or a box to mark.</summary>
    bool UpdateSelection(Ray ray)
    {
        var isOverUi = IsIgnoreRaycastUI();
        var hit = isOverUi ? null : CellPicker.Pick(ray, ui.Spawner.Settings.GridSize, isBlock);
        if (hit is var (front, behind))
        {
            var wasSelecting = selectionButton != NoButton;
            if (!wasSelecting && !ui.IsPivotMode)
                selectionButton = Input.MouseDown(0) ? 0 : Input.MouseDown(1) && ui.BuildMode == BuilderMode.BuildDestroy ? 1 : NoButton;
            // On the floor and the walls there is nothing behind the face to remove.
            cell = IsRemoving && isBlock(behind) ? behind : front;
            if (!wasSelecting)
                firstCell = cell;
            if (ui.IsPivotMode && Input.MouseDown(0))
                ui.Spawner.SelectedPivot(cell);
        }
        if (selectionButton != NoButton && (Input.MouseUp(selectionButton) || !Input.GetMouse(selectionButton)))
            EndSelection(isCanceled: isOverUi);
        return hit is not null || selectionButton != NoButton;
    }

    void EndSelection(bool isCanceled)
    {
        if (!isCanceled && IsRemoving)
            ui.Spawner.TryDespawnArea(CellBox.Around(firstCell, cell));
        else if (!isCanceled)
            ui.Spawner.TrySpawnArea(CellBox.Around(firstCell, cell), ui.SelectedBlock);
        (selectionButton, firstCell) = (NoButton, cell);
    }

    void ShowCursor(bool isVisible)
    {
        var color = ui.IsPivotMode ? Theme.Current.gold : IsRemoving ? removeColor : fillColor;
        highlightObject.Root.SetActive(isVisible);
        highlightObject.SetColors(color.WithAlpha(selectionButton == NoButton && !IsRemoving ? IndicatorsOpacity / 3 : IndicatorsOpacity), color);
        highlightObject.SetBounds((CellPicker.ToPos(firstCell) + CellPicker.ToPos(cell)) / 2, Vector3.Abs(cell - firstCell) + new Vector3(1 + ui.SelectionMargin));
        preview.SceneObject.SetActive(isVisible && !IsRemoving && !ui.IsPivotMode);
        preview.Transform.Position = CellPicker.ToPos(cell);
        if (previewBlock == ui.SelectedBlock)
            return;
        previewBlock = ui.SelectedBlock;
        preview.Show(new Dictionary<Vector3Int, BuilderBlock> { [Vector3Int.Zero] = ui.SelectedBlock });
    }
}
