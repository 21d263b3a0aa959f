/*
 * Supplies the sample screens of the building feature, its objects in the world scene, and the
 * commands and values through which a drive session steers and reads it. The screens are filled
 * from one sample building. The drive entries look up the shared TemplatePreviewMesher each time
 * they run, so they can be registered before BuildWorldScene has built it.
 */
namespace Tamberlyn.Game;

/// <summary>Building templates and the in-world builder.</summary>
sealed class BuildingArea : GameArea
{
    /// <summary>
    /// Indexing fails on an empty list, so the screens that use it need at least one building in
    /// the database.
    /// </summary>
    static BuildingProductData Sample => GameDataBase.Instance.buildingsItemDataList[0];

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("building-shop", OpenShop),
        new("building-card", OpenCard),
        new("building-placement", static canvas => TemplatePlacingView.Build(canvas, isTouch: false).ShowControls(Sample.GetTitleText(), Sample.currency)),
        new("building-progress", OpenProgress),
        new("building-completed", static canvas => ManualBuildingCompletedView.Build(canvas, isTouch: false, static () => Log.Info("Chosen: OK")).SetTitle(Sample.GetTitleText()).Show()),
    ];

    public override void BuildWorldScene()
    {
        var mesher = TemplatePreviewMesher.Build();
        (mesher.orbitOffset, mesher.orbitMultiplier, mesher.completeRotationSpeed) = (new(5, 2), new(1.1f, 1), 40);
        mesher.manualPreviewColor = new(4, 4, 4, 0.45f);
        if (Config.TestBuild)
            InGameBuilder.Build();
    }

    public override void RegisterDriveCommands()
    {
        // A missing mesher and a mesher without a next block end in the same DriveException.
        DriveCommands.RegisterAction("aim-marker", static _ => static () =>
        {
            var mesher = TemplatePreviewMesher.instance;
            var block = mesher?.NextBlock ?? throw new DriveException("No block is marked");
            DriveArguments.Local.SmoothRotateTo(mesher.GetCell(block), timeToRotate: 0);
        });
        // The first matching arm wins, so a mesher that is writing reports "writing" even if
        // isSpawned is also true. Null means no mesher or none of these states.
        DriveValues.Register("building", static () => TemplatePreviewMesher.instance switch
        {
            { IsWriting: true } => "writing",
            { orbitExpose: true } => "completed",
            { IsManualActive: true } => "manual",
            { isSpawned: true } => "preview",
            _ => null,
        });
        // Counts the blocks that are no longer active. Without a mesher the value is null, not 0.
        DriveValues.Register("building-placed", static () => TemplatePreviewMesher.instance?._blocks.Count(static block => !block.IsActive));
    }

    static void OpenShop(Transform canvas)
    {
        AddonDataBase.Instance.Init();
        ManualBuildingShopMenu.Build(canvas).Show();
    }

    static void OpenCard(Transform canvas)
    {
        TemplatePreviewMesher.Build();
        ManualBuildingCardView.Build(canvas, canvas, isTouch: false).ShowBuildingInfo(Sample);
    }

    /// <summary>
    /// Fixed progress figures and a fixed next block fill the view, so no building has to be under
    /// way.
    /// </summary>
    static void OpenProgress(Transform canvas)
    {
        var view = ManualBuildingProgressView.Build(canvas, isTouch: false);
        view.Show(Sample.GetTitleText(), Sample.currency);
        view.UpdateFill(37, 120);
        view.SetNextBlock(BlockDataBase.Instance.stone, isMissing: false);
    }
}
