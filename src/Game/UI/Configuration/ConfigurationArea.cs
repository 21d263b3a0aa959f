/*
 * Shows the settings panel with fixed sample values and its pose controls, without calling Open,
 * so the panel has no target and the buttons that need one do nothing.
 */
namespace Tamberlyn.Game;

sealed class ConfigurationArea : GameArea
{
    public override IEnumerable<ScreenSample> Screens => [new("villager-settings", OpenSample)];

    static void OpenSample(Transform canvas)
    {
        var view = CreatureConfigView.Build(canvas);
        view.Fill(new(100, 60, 200), new(140, 90, 240), 90, isKilledForever: false);
        view.ShowAnimationMode(isPosed: true, ActionNames.Instance.Clips);
        view.currentBehaviourText.Localize(static _ => ActionNames.Instance.GetBehaviour(Creature.VisibleState.Mount));
        view.SceneObject.SetActive(true);
    }
}
