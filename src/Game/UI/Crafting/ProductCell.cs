/*
 * Builds one clickable cell of a product list and switches its looks. BuildCell creates the slot,
 * overlay, icon and button for a subclass; afterwards SetAvailable and SetActive change tints and
 * the selection frame independently of each other.
 */
namespace Tamberlyn.Game;

/// <summary>A selectable cell of a list of recipes or goods.</summary>
public abstract class ProductCell : Component
{
    public const float Size = 104;

    static readonly Color UnavailableBackground = new(0.62f, 0.62f, 0.7f), UnavailableIcon = new(1, 1, 1, 0.45f);

    public Image backgroundImage = null!;
    public Image foregroundImage = null!;
    public Image iconImage = null!;
    public Button button = null!;
    public bool isAvailable;

    /// <summary>
    /// Only records the flag and tints the images. The button stays clickable, so click handlers
    /// have to check isAvailable themselves if it matters.
    /// </summary>
    public void SetAvailable(bool value)
    {
        isAvailable = value;
        backgroundImage.Color = value ? Color.White : UnavailableBackground;
        iconImage.Color = value ? Color.White : UnavailableIcon;
    }

    /// <summary>Shows or hides the selection frame.</summary>
    public void SetActive(bool value) => foregroundImage.Enabled = value;

    protected static T BuildCell<T>(Transform parent, Action<T> onClick) where T : ProductCell, new()
    {
        // The slot's own object carries both the cell and the button, so the frame and icon are
        // its children.
        var background = Ui.Slot(parent);
        background.RaycastTarget = true;
        var entry = background.SceneObject.Add<T>();
        entry.backgroundImage = background;
        entry.foregroundImage = Ui.SlicedImage(entry.Transform, "slotSelected");
        entry.iconImage = Ui.Icon(entry.Transform, null, Size * 0.72f);
        entry.button = background.SceneObject.Add<Button>();
        entry.button.TargetGraphic = background;
        entry.button.OnClick.AddListener(() => onClick(entry));
        return entry;
    }
}
