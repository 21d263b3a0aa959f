/*
 * Build lays out a localized label and four cube icons in one centered row, and OnFrame then
 * recolors those icons on every frame from the unscaled clock alone, so there is no animation
 * state to start or reset.
 */
namespace Tamberlyn.Game;

/// <summary>A title and a row of blocks that light up in turn, to show that loading has not stalled.</summary>
public sealed class LoadingIndicator : Component
{
    const float StepSeconds = 0.25f;

    readonly Image[] blocks = new Image[4];

    public static LoadingIndicator Build(Transform parent)
    {
        var row = Ui.Row(parent, spacing: 6, name: nameof(LoadingIndicator));
        row.ChildAlignment = TextAnchor.MiddleCenter;
        var indicator = row.SceneObject.Add<LoadingIndicator>();
        HudStyle.Label(row.Transform).Localize(static texts => texts.loading);
        for (var i = 0; i < indicator.blocks.Length; i++)
            indicator.blocks[i] = Ui.Icon(row.Transform, Theme.Current.Sprite("cube"), 36);
        return indicator;
    }

    protected override void OnFrame()
    {
        // At 1.6 seconds, 1.6 / 0.25 gives 6.4, cut to 6, and 6 % 4 lights block 2.
        var lit = (int)(Time.UnscaledNow / StepSeconds) % blocks.Length;
        for (var i = 0; i < blocks.Length; i++)
            blocks[i].Color = i == lit ? Theme.Current.gold : Color.White.WithAlpha(0.4f);
    }
}
