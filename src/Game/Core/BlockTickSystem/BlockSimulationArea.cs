namespace Tamberlyn.Game;

/// <summary>Block ticks, timed events, mechanisms and their effects.</summary>
sealed class BlockSimulationArea : GameArea
{
    public override IEnumerable<ScreenSample> Screens =>
        [new("command-block", static canvas => CommandBlockEditView.Show(canvas, "pass_time 6", static script => Log.Info($"Chosen: {script}")))];

    public override void RegisterContent()
    {
        ExplosionTemplate.Register();
        FireworksHelper.RegisterTemplate();
        SpikesHelper.RegisterTemplate();
        BlockOverlay.RegisterTemplate();
    }

    public override void BuildWorldScene()
    {
        new SceneObject(nameof(BlockTickSystemMK2)).Add<BlockTickSystemMK2>();
        new SceneObject(nameof(GameTimeEventHandler)).Add<GameTimeEventHandler>();
        new SceneObject(nameof(MechanismsSystem)).Add<MechanismsSystem>();
    }
}
