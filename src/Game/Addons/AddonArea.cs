namespace Tamberlyn.Game;

sealed class AddonArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
        [new(StartOrder.ContentPacks, "AddonDataBase.Init", static () => AddonDataBase.Instance.Init())];

    public override void BuildWorldScene() => AddonSystem.LoadExistingWorldAddons(SessionManager.WorldAddons, SessionManager.WorldInittedAddons);
}
