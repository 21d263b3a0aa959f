/*
 * Shows a building's picture, texts and block list, and owns the state that the placing code works
 * on. Build creates the card once, with its own camera, which renders the preview layer into a
 * texture. ShowBuildingInfo then stores the building, has the shared preview mesher draw it, aims
 * the camera and fills the list. The mesher's preview is also the ghost used for placing, so an
 * earlier preview is hidden before a new one is shown. The build button hands over to
 * OnBuildButton.
 */
namespace Tamberlyn.Game;

/// <summary>The card of a building, with its image and its blocks. It also leads the player through a block-by-block build.</summary>
public sealed partial class ManualBuildingCardView : Component
{
    const int ImageSize = 768;

    /// <summary>Degrees per pixel of drag and second of frame time.</summary>
    public float previewCameraSpeed = 24;

    /// <summary>Half the height of the image per cell of the building's diagonal, and its limit.</summary>
    public float orthoSizeMultiplier = 0.8f, maxPreviewOrthoSize = 25;

    /// <summary>The mark on the HUD's buildings button.</summary>
    public SceneObject? newBuildingsMark;
    public BuildingProductData? data;

    /// <summary>
    /// Grows to the longest list shown so far; surplus lines are hidden and reused.
    /// </summary>
    readonly List<ManualBuildingCompositionEntry> entries = [];

    Transform cameraHolderTr = null!;
    Camera observeCamera = null!;
    RawImage image = null!;
    Text titleText = null!;
    Text descriptionText = null!;
    Text experienceText = null!;
    ScrollView compositionList = null!;
    float previewRotation;

    public static ManualBuildingCardView? Instance { get; private set; }

    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    static PlayerInterface? Hub => LocalPlayer.Instance?.playerInterface;

    /// <summary>Builds the card, closed.</summary>
    /// <param name="hud">The parent of the buttons that are shown while the player chooses the position.</param>
    public static ManualBuildingCardView Build(Transform parent, Transform hud, bool isTouch)
    {
        var root = Ui.Rect(parent, nameof(ManualBuildingCardView));
        // The root is switched off before the component is added, so that OnDisable, which reads
        // cameraHolderTr, isn't triggered before AddImage has set it.
        root.SceneObject.SetActive(false);
        var card = Instance = root.SceneObject.Add<ManualBuildingCardView>();
        Ui.Backdrop(root);
        var window = Ui.Window(root, "", 1380, 860, card.OnBackButton);
        card.titleText = window.Title;
        var columns = Ui.Row(window.Content.Transform, spacing: 24);
        columns.Rect.Stretch();
        columns.ExpandHeight = true;
        card.AddImage(columns.Transform);
        card.AddDetails(Ui.Column(columns.Transform, spacing: 10).Rect.SetLayoutSize(width: 0).Stretch());
        card.AddManualButtons(hud, isTouch);
        return card;
    }

    public void SetData(BuildingProductData building) => data = building;

    public void ShowBuildingInfo(BuildingProductData building)
    {
        data = building;
        // Without a local player or its HUD, the card shows itself directly.
        if (Hub is { } hub)
            hub.ShowView(this);
        else
            this.Show();
        Mesher.HidePreview();
        // Drawn at the world's origin, which ConfigureCamera relies on, and on the layer that the
        // card's camera is limited to.
        Mesher.ShowPreview(building, default, placementMode: false, RenderLayers.BuildingPreview);
        ConfigureCamera(building.structure!);
        titleText.Localize(_ => building.GetTitleText());
        descriptionText.Localize(_ => building.GetDescriptionText());
        experienceText.Localize(texts => string.Format(texts.experienceAmount, building.expOnBuild));
        FillComposition(building.blocksComposition);
    }

    public void ShowLevelRestriction(BuildingProductData building) =>
        DialogView.Show(Transform.Parent!, static texts => texts.lowLevel, texts => texts.buildingAvailableOnLevel.Replace("{0}", $"{building.requiredLevel}")).SetImage(building.icon);

    public void OnBackButton()
    {
        Mesher.HidePreview();
        this.Hide();
    }

    public void AddMarkToBuildingsButton() => SetBuildingsMarkVisible(true);

    public void SetBuildingsMarkVisible(bool value) => newBuildingsMark?.SetActive(value);

    /// <summary>
    /// The camera holder isn't a child of the card, so it has to be switched off separately or it
    /// would go on rendering. It may already be destroyed when the scene is torn down.
    /// </summary>
    protected override void OnDisable() => cameraHolderTr.SceneObject.OrNull()?.SetActive(false);

    protected override void OnDestroy()
    {
        // The event is static and would otherwise keep calling the destroyed card.
        LocalPlayer.OnChangePosEvent -= HandleChangePos;
        // The texture and the camera holder lie outside the card's hierarchy and wouldn't be
        // destroyed with it.
        Destroy(observeCamera.Target);
        Destroy(cameraHolderTr.SceneObject);
        // A newer card may have taken over Instance and must keep it.
        if (Instance == this)
            Instance = null;
    }

    void AddImage(Transform parent)
    {
        cameraHolderTr = new SceneObject("BuildingCardCamera").Transform;
        cameraHolderTr.SceneObject.SetActive(false);
        // The camera hangs below the holder, so turning the holder moves the camera around the
        // building. Its projection is orthographic, which allows a negative near plane: parts of a
        // large building that lie behind the camera's position are still drawn.
        observeCamera = new SceneObject("Camera", cameraHolderTr).Add<Camera>();
        (observeCamera.IsOrthographic, observeCamera.CullingMask, observeCamera.Order, observeCamera.NearPlane) = (true, 1 << RenderLayers.BuildingPreview, -1, -100);
        (observeCamera.Background, observeCamera.BackgroundColor) = (CameraBackground.Color, new Color(0.56f, 0.74f, 0.9f));
        var frame = Ui.Slot(parent, "BuildingPreview");
        frame.RaycastTarget = true;
        frame.Rect.SetLayoutSize(width: 720);
        // At the default speed, a drag of 10 pixels in a frame of 1/60 second turns the view by 10
        // * 24 / 60 = 4 degrees. Unscaled time keeps this independent of the game's time scale.
        frame.SceneObject.Add<DragArea>().Dragged = delta => ForceUpdatePreview(previewRotation + delta * Time.UnscaledDelta * previewCameraSpeed);
        image = Ui.Rect(frame.Transform, "Image").Fill(6).SceneObject.Add<RawImage>();
        var hint = HudStyle.Label(frame.Transform, size: Theme.Current.smallSize).Localize(static texts => texts.dragToRotate);
        MenuFrame.DockBottom(hint.Rect, 14, 34);
    }

    void AddDetails(Transform column)
    {
        descriptionText = Ui.Label(column);
        var header = Ui.Row(column).Transform;
        Ui.Heading(header).Localize(static texts => texts.blocksList).Rect.Stretch(height: 0);
        experienceText = Ui.Label(header, color: Theme.Current.gold, alignment: TextAnchor.MiddleRight);
        compositionList = Ui.ScrollList(column, spacing: 4);
        GameUi.Button(column, "BuildByHand", static texts => texts.build, OnBuildButton, ButtonKind.Primary);
    }

    void ConfigureCamera(StructureData structure)
    {
        // The texture is created on first use and then kept for later buildings.
        image.Texture = observeCamera.Target ??= new RenderTexture(ImageSize, ImageSize);
        Vector3 size = structure.SizeXYZ;
        // The holder sits at the building's centre relative to its pivot. One is subtracted
        // because cells 0 to size - 1 are centred on whole coordinates: size (7, 5, 9) with pivot
        // (3, 0, 4) gives (0, 2, 0).
        cameraHolderTr.Position = (size - Vector3.One) / 2 - structure.PivotXYZ;
        // Drops the rotation that was left from the previous building.
        ForceUpdatePreview(0);
        // Buildings have their front towards -z.
        var offset = 1.5f * new Vector3(size.X, size.Y * 0.5f + 5, -size.Z);
        (observeCamera.Transform.LocalPosition, observeCamera.Transform.Forward) = (offset, -offset);
        // Size (7, 5, 9) has a diagonal of about 12.4, so the default multiplier gives about 10.
        // The limit of 25 is reached at a diagonal of 31.25.
        observeCamera.OrthographicSize = Math.Clamp(size.Length() * orthoSizeMultiplier, 1, maxPreviewOrthoSize);
        cameraHolderTr.SceneObject.SetActive(true);
    }

    void ForceUpdatePreview(float degrees) => cameraHolderTr.LocalEuler = new(0, previewRotation = degrees, 0);

    void FillComposition(BuildingProductData.BlockCount[] blocks)
    {
        // Test builds get one more line with the total: counts of 120 and 30 add a line of 150. It
        // leaves blockId at its default, which Display shows as the sum. The building's own array
        // stays unchanged, because a new one is made.
        if (Config.TestBuild)
            blocks = [.. blocks, new() { blockCount = (ushort)blocks.Sum(static block => block.blockCount) }];
        while (entries.Count < blocks.Length)
            entries.Add(ManualBuildingCompositionEntry.Build(compositionList.Content));
        for (var i = 0; i < entries.Count; i++)
            if (i < blocks.Length)
                entries[i].Display(blocks[i]);
            else
                entries[i].Hide();
        // Resets the scroll position, which would otherwise carry over from the previous building.
        compositionList.VerticalPosition = 1;
    }

    sealed class DragArea : Component, IDrag
    {
        /// <summary>Receives the horizontal movement in pixels.</summary>
        public Action<float>? Dragged;

        public void OnDrag(PointerEvent pointer) => Dragged?.Invoke(pointer.Delta.X);
    }
}
