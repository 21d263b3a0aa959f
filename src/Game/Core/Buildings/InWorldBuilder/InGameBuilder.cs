namespace Tamberlyn.Game;

/// <summary>A tool of test builds: dragging from one cell to another fills the box between them with the held block, or clears it. Other players are not told.</summary>
public sealed class InGameBuilder : Component
{
    public enum InGameBuilderMode : byte { Standard, BuildMultiple, DestroyMultiple, BuildDestroyMultiple }

    const float AimDistance = 30;
    const int PrimaryButton = 0;
    const int SecondaryButton = 1;

    public InGameBuildingIndicator indicator = null!;

    /// <summary>The player's reach while building is on.</summary>
    public float touchDistance = 30;

    /// <summary>Liquids are placed as sources.</summary>
    public bool _placeSource;

    Vector3Int highlightingStart;
    int choosingButton;

    /// <summary>Raised with the new mode before it is stored.</summary>
    public event Action<InGameBuilderMode>? modeChanged;

    public static InGameBuilder? Instance { get; private set; }

    public bool IsBuilding { get; set; }

    /// <summary>A button was pressed on the first corner of a box and is still held.</summary>
    public bool IsChoosing { get; set; }

    public InGameBuilderMode Mode
    {
        get;
        set
        {
            if (value == field)
                return;
            SafeEvent.Raise(modeChanged, value);
            field = value;
        }
    }

    bool IsClearing => Mode == InGameBuilderMode.DestroyMultiple || IsChoosing && choosingButton == SecondaryButton;

    public static InGameBuilder Build()
    {
        var builder = Instance = new SceneObject(nameof(InGameBuilder)).Add<InGameBuilder>();
        builder.indicator = InGameBuildingIndicator.Build(builder.Transform);
        builder.modeChanged += builder.indicator.SetMode;
        return builder;
    }

    /// <summary>The touch controls cover the whole screen, so their area does not count.</summary>
    public static bool IsPointerOverUIObject() => !Input.CursorLock && EventSystem.RaycastAll(Input.MousePosition).Count > (Keys.Instance.touchControls ? 1 : 0);

    /// <summary>The empty cell in front of the surface under the pointer.</summary>
    public static Vector3Int GetBlockBuilding() => GetAimedCell(isBuilding: true);

    public static Vector3Int GetBlockDestroy() => GetAimedCell(isBuilding: false);

    /// <summary>Building can only be switched off in the standard mode.</summary>
    public void ToggleBuilding()
    {
        IsBuilding = !IsBuilding || Mode != InGameBuilderMode.Standard;
        indicator.SceneObject.SetActive(IsBuilding);
        indicator.SetMode(Mode);
    }

    /// <summary>Fills the box between two cells, given in any order.</summary>
    public void ReplaceVolume(Vector3Int start, Vector3Int end, ushort blockID)
    {
        var state = BlockDataBase.Get(blockID) is not { shape: BlockShape.Water } liquid ? 0
            : _placeSource ? CellState.WithLevel(CellState.LiquidSource, liquid.liquidSpread) : CellState.WithLevel(0, 1);
        var bulk = WorldGeneration.bulkUpdateBlocksInstant;
        foreach (var cell in CellBox.Around(start, end))
            bulk.AddBlock(cell, (byte)state, blockID);
        bulk.Execute();
    }

    protected override void OnFrame()
    {
        if (!IsBuilding || Mode == InGameBuilderMode.Standard || LocalPlayer.Instance is not { inputEnable: true } player || IsPointerOverUIObject())
            return;
        if (!IsChoosing)
            TryStartChoosing();
        indicator.SetMode(IsClearing ? InGameBuilderMode.DestroyMultiple : InGameBuilderMode.BuildMultiple);
        // A ray into the sky has no cell; a box up to the world's origin would take minutes to write.
        var cell = IsClearing ? GetBlockDestroy() : GetBlockBuilding();
        if (cell != default)
            indicator.Span(IsChoosing ? highlightingStart : cell, cell);
        if (!IsChoosing || Input.GetMouse(choosingButton))
            return;
        var block = IsClearing ? BlockDataBase.AirID : player.HandData is BlockData held ? (held.originalBlock ?? held).id : -1;
        IsChoosing = false;
        if (block >= 0 && cell != default && Input.MouseUp(choosingButton))
            ReplaceVolume(highlightingStart, cell, (ushort)block);
    }

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    /// <summary>Zero if nothing is aimed at.</summary>
    static Vector3Int GetAimedCell(bool isBuilding)
    {
        if (Camera.Main is not { } camera)
            return default;
        var ray = Input.CursorLock ? camera.CenterRay : camera.ScreenPointToRay(Input.MousePosition);
        if (BlockRaycast.Raycast(ray, out var cell, AimDistance, isBuilding))
            return cell;
        var hit = LocalPlayer.Instance?.Actions.GetHitInfo(ray) ?? default;
        return isBuilding ? hit.blockBuildPos : hit.blockDestroyPos;
    }

    void TryStartChoosing()
    {
        if (Input.MouseDown(PrimaryButton))
            choosingButton = PrimaryButton;
        else if (Mode == InGameBuilderMode.BuildDestroyMultiple && Input.MouseDown(SecondaryButton))
            choosingButton = SecondaryButton;
        else
            return;
        highlightingStart = Mode == InGameBuilderMode.DestroyMultiple || choosingButton == SecondaryButton ? GetBlockDestroy() : GetBlockBuilding();
        IsChoosing = highlightingStart != default;
    }
}
