/*
 * Draws the progress of an interaction as a gold ring over a track. Build returns it hidden; Show
 * activates the object and sets the filled share, and Hide deactivates track and fill together.
 */
namespace Tamberlyn.Game;

/// <summary>The ring around the crosshair that fills during a timed interaction.</summary>
public sealed partial class InteractionProgressView : Component
{
    const float Size = 96;

    public Image progressFill = null!;

    public static InteractionProgressView Build(Transform parent)
    {
        var sprite = Theme.Current.Sprite("progressRing");
        var track = Ui.Icon(parent, sprite, Size).Named("InteractionProgress");
        track.Color = Theme.Current.backdrop;
        track.Hide();
        var view = track.SceneObject.Add<InteractionProgressView>();
        // Uses the track's sprite, so the radial fill runs along the same ring.
        view.progressFill = Ui.Image(track.Transform, sprite, Theme.Current.gold, "Fill");
        (view.progressFill.Type, view.progressFill.FillMethod) = (ImageType.Filled, FillMethod.Radial);
        return view;
    }

    /// <summary>From 0 to 1.</summary>
    public void Show(float fillValue)
    {
        SceneObject.SetActive(true);
        progressFill.FillAmount = fillValue;
    }

    public void Hide() => SceneObject.SetActive(false);
}
