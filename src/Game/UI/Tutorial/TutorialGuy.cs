namespace Tamberlyn.Game;

/// <summary>A speech bubble of the guide, used by the tutorials and the quest list.</summary>
public sealed class TutorialGuy : Component
{
    /// <summary>The name of a <see cref="LocalizationData"/> field.</summary>
    public string localizeKey = "";
    public Text dialogText = null!;

    public static Sprite? Portrait => Assets.Load<Sprite>("Textures/Icons/Looks/Hat/miner");

    public static TutorialGuy Build(Transform parent, string localizeKey)
    {
        var bubble = Ui.SlicedImage(parent, "tooltip", nameof(TutorialGuy));
        var row = bubble.SceneObject.Add<HorizontalLayout>();
        (row.Spacing, row.Padding) = (16, new Padding(20, 16));
        Ui.Icon(bubble.Transform, Portrait, 80);
        var guy = bubble.SceneObject.Add<TutorialGuy>();
        (guy.localizeKey, guy.dialogText) = (localizeKey, Ui.Label(bubble.Transform));
        guy.dialogText.Rect.SetLayoutSize(width: 0).Stretch();
        LocalizationText.Bind(guy.dialogText.SceneObject, _ => guy.UpdateLocale());
        return guy;
    }

    public void UpdateLocale() => LocalizationManager.LocalizeText(dialogText, localizeKey);
}
