namespace Tamberlyn.Game;

/// <summary>One cell of a recipe list. Without a recipe it is a filler.</summary>
public sealed class CraftEntry : Component
{
    public const float Size = 104;

    static readonly Color UnavailableBackground = new(0.55f, 0.55f, 0.62f), UnavailableIcon = new(0.8f, 0.8f, 0.86f, 0.66f);

    public Image backgroundImage = null!;
    public Image foregroundImage = null!;
    public Image iconImage = null!;
    public Button button = null!;
    public Text enchantmentText = null!;
    public CraftData? data;

    /// <summary>The index of the ingredient set that the player holds; 0 in an unavailable cell.</summary>
    public int recipeId;
    public bool isAvailable;

    public static CraftEntry Build(Transform parent, Action<CraftEntry> onClick)
    {
        var background = Ui.Slot(parent);
        background.RaycastTarget = true;
        var entry = background.SceneObject.Add<CraftEntry>();
        entry.backgroundImage = background;
        entry.foregroundImage = Ui.SlicedImage(entry.Transform, "slotSelected");
        entry.iconImage = Ui.Icon(entry.Transform, null, Size * 0.72f);
        entry.enchantmentText = SlotEntry.BuildCornerText(entry.Transform, Size, TextAnchor.UpperRight, Theme.Current.gold);
        entry.button = background.SceneObject.Add<Button>();
        entry.button.TargetGraphic = background;
        entry.button.OnClick.AddListener(() => onClick(entry));
        HoverTip.Add(entry.SceneObject, () => entry.data is not { outputItem: { } product } recipe ? null
            : recipe.enchantment >= 1 ? TipsView.Describe(product, recipe.enchantment) : TipsView.Describe(product));
        return entry;
    }

    public static bool IsSameOutput(CraftEntry? a, CraftEntry? b) =>
        a?.data is { } first && b?.data is { } second && first.outputItem == second.outputItem && first.enchantment == second.enchantment;

    public BaseData? GetOutput() => data?.outputItem;

    public void SetData(CraftData? recipe, int setIndex)
    {
        (data, recipeId) = (recipe, setIndex);
        iconImage.Sprite = GetOutput()?.GetIcon();
        iconImage.Enabled = recipe is not null;
        enchantmentText.Value = recipe is { enchantment: >= 1 } ? $"+{recipe.enchantment}" : "";
        SceneObject.Name = recipe is null ? $"Filler{Transform.SiblingIndex}" : $"Recipe{recipe.Name}";
    }

    public void SetAvailable(bool value)
    {
        isAvailable = value;
        backgroundImage.Color = value ? Color.White : UnavailableBackground;
        iconImage.Color = value ? Color.White : UnavailableIcon;
    }

    /// <summary>Shows or hides the selection frame.</summary>
    public void SetActive(bool value) => foregroundImage.Enabled = value;
}
