/*
 * Creates the loading screen's object tree and fills the fields through which the rest of the
 * class later changes the image, tip and progress bar. The footer stacks the tip, the block
 * indicator and the progress section. The cancel button looks up onCancel at click time, so
 * SetCancelAction can swap the action without touching the button's listener.
 */
namespace Tamberlyn.Game;

public sealed partial class LoadingMenu
{
    Button? cancelButton;
    Action? onCancel;

    /// <summary>Builds the loading screen on its own canvas, above all other screens and below dialogs.</summary>
    public static LoadingMenu Build()
    {
        var theme = Theme.Current;
        var canvas = Ui.Canvas("LoadingCanvas", CanvasOrder.Loading);
        var area = Ui.Image(canvas.Transform, null, Color.Black, nameof(LoadingMenu));
        area.RaycastTarget = true;
        var menu = area.SceneObject.Add<LoadingMenu>();
        // No back action is passed, so the screen holds the player's input lock while active and
        // Escape can't dismiss it.
        ModalScreen.AddTo(area.SceneObject);
        menu.loadingImage = Ui.Image(area.Transform, null, name: "Image");
        menu.loadingImage.SceneObject.Add<CoverParent>();

        var footer = Ui.Column(area.Transform, spacing: 14, padding: 20, name: "Footer");
        var shade = Ui.Image(footer.Transform, null, theme.backdrop, "Shade");
        // The shade is a child of the column it darkens; without this, the column would give it a
        // row of its own.
        shade.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        footer.ChildAlignment = TextAnchor.LowerCenter;
        // The footer spans 18% to 82% of the width. With its pivot on the bottom edge it grows
        // upward when a longer tip or the progress bar appears.
        footer.Rect.Anchor(new(0.18f, 0), new(0.82f, 0)).Pivot = new(0.5f, 0);
        footer.Rect.SizeDelta = new(0, 0);
        footer.Rect.AnchoredPosition = new(0, 44);
        footer.Rect.FitContents();
        menu.descriptionText = ApplyOutlineStyle(Ui.Label(footer.Transform, size: theme.headingSize, alignment: TextAnchor.MiddleCenter));
        LoadingIndicator.Build(footer.Transform);
        var slider = Ui.Column(footer.Transform, spacing: 8, name: "Loading");
        menu.loadingSlider = slider.SceneObject;
        menu.loadingProgress = Ui.ProgressBar(slider.Transform);
        menu.loadingText = ApplyOutlineStyle(Ui.Label(slider.Transform, alignment: TextAnchor.MiddleCenter));
        // Stays hidden until ShowLoadingSlider has a label and a value to show.
        menu.loadingSlider.SetActive(false);
        menu.cancelButton = GameUi.Button(area.Transform, "CancelLoading", static texts => texts.cancel, () => menu.onCancel?.Invoke());
        menu.cancelButton.Rect.Anchor(Vector2.One, Vector2.One).Pivot = Vector2.One;
        (menu.cancelButton.Rect.AnchoredPosition, menu.cancelButton.Rect.SizeDelta) = (new(-32, -32), new(240, 64));
        menu.SetCancelAction(null);
        return menu;
    }

    /// <summary>Shows the cancel button with this action; null hides it.</summary>
    public void SetCancelAction(Action? action)
    {
        onCancel = action;
        cancelButton.OrNull()?.SceneObject.SetActive(action is not null);
    }

    /// <summary>Makes the text bold, white and outlined, so that it is legible on any background.</summary>
    static Text ApplyOutlineStyle(Text text)
    {
        text.Bold = true;
        text.Color = Color.White;
        text.OutlineWidth = 3;
        text.OutlineColor = Theme.Current.textDark;
        return text;
    }
}
