using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The info popup. It appears at the top of the screen for a few seconds, or beside the mouse while it hovers over something.</summary>
public sealed class TipsView : Component
{
    const float DisplaySeconds = 3;
    const float FadeSeconds = 0.25f;
    const float MaxWidth = 660;
    const float Padding = 20;
    const float TopMargin = 110;
    const float PanelSpacing = 8;

    static readonly Vector2 pointerOffset = new(24, -28);

    public Text titleText = null!;

    readonly List<RectTransform> avoidedPanels = [];

    RectTransform panel = null!;
    CanvasGroup group = null!;
    bool isSkip;

    /// <summary>The popup comes from a window, and leaves with it.</summary>
    bool belongsToWindow;
    float endTime;
    HoverTip? hovered;

    /// <summary>Under the mouse, which hasn't moved since. What only appears there must not cover its window with a popup.</summary>
    HoverTip? entered;

    /// <summary>Null while the popup is hidden.</summary>
    public string? Message => panel.SceneObject.ActiveSelf ? titleText.Value : null;

    public static TipsView Build(Transform parent)
    {
        var view = Ui.Rect(parent, nameof(TipsView)).SceneObject.Add<TipsView>();
        ((RectTransform)view.Transform).Mirrors = false;
        view.panel = Ui.SlicedImage(view.Transform, "tooltip", "ToolTip").Rect.Anchor(Vector2.Zero, Vector2.Zero);
        var fitter = view.panel.SceneObject.Add<ContentSizeFitterEx>();
        (fitter.HorizontalFit, fitter.VerticalFit, fitter.sizeMax) = (FitMode.PreferredSize, FitMode.PreferredSize, new(MaxWidth, MaxWidth));
        view.panel.Pivot = Vector2.UnitY;
        var column = view.panel.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Padding) = (true, new Padding(Padding, Padding, 12, 14));
        view.group = view.panel.SceneObject.Add<CanvasGroup>();
        view.titleText = Ui.Label(view.panel, alignment: TextAnchor.MiddleCenter);
        view.panel.SceneObject.SetActive(false);
        return view;
    }

    /// <summary>The title and the description of a block or item.</summary>
    public static string Describe(BaseData data) => JoinLines(data.GetTranslatedTitle(), data.GetTranslatedDescription());

    public static string Describe(BaseData data, int enchantment) =>
        JoinLines($"{data.GetTranslatedTitle()} <color=red>+{enchantment}</color>", data.GetTranslatedDescription(enchantment));

    /// <summary>Null for an empty slot.</summary>
    public static string? Describe(Slot? slot) =>
        slot?.baseData is not { } data ? null : slot is SlotItem { enchantment: > 0 } item ? Describe(data, item.enchantment) : Describe(data);

    /// <summary>The title of a recipe's product. If the player's level is too low, also its description and the required level.</summary>
    public static string DescribeRecipe(BaseData data, int levelCraft, int playerLevel) => playerLevel >= levelCraft
        ? data.GetTranslatedTitle()
        : $"{Describe(data)}\n<color=red> {string.Format(CultureInfo.InvariantCulture, LocalizationManager.GetLocalizeData().craftNotEnoughLevelMessage, levelCraft)}</color>";

    public void Show(BaseData baseData) => Show(Describe(baseData));

    public void ShowRecipe(BaseData baseData, int levelCraft) => Show(DescribeRecipe(baseData, levelCraft, PlayerEntity.Instance?.GetLevel() ?? 1));

    public void Show(BaseData baseData, int enchantment) => Show(Describe(baseData, enchantment));

    public void Show(string text)
    {
        if (isSkip)
        {
            isSkip = false;
            return;
        }
        // Clicking a hovered cell asks for the text that is already beside the mouse.
        if (hovered is not null && text == Message)
            return;
        (hovered, endTime, belongsToWindow) = (null, Time.UnscaledNow + DisplaySeconds, InputLock.Player.IsLocked);
        Open(text);
    }

    /// <summary>Suppresses the next <c>Show</c>, so that a list can reselect its entry without a popup.</summary>
    public void Skip() => isSkip = true;

    public void Unskip() => isSkip = false;

    /// <summary>Lets the popup move below a panel that would cover it. The panel can be on another canvas, and is forgotten when it is destroyed.</summary>
    public void Avoid(RectTransform other) => avoidedPanels.Add(other);

    internal void BeginHover(HoverTip source) => entered = source;

    internal void EndHover(HoverTip source)
    {
        if (ReferenceEquals(entered, source))
            entered = null;
        if (ReferenceEquals(hovered, source))
            (hovered, endTime) = (null, 0);
    }

    protected override void OnLateFrame()
    {
        if (entered is not null && Input.MouseDelta != default)
            (hovered, entered, endTime) = (entered, null, float.MaxValue);
        if (hovered is null && !panel.SceneObject.ActiveSelf)
            return;
        // What is under the mouse can change, as when two stacks are swapped.
        if (hovered is not null && hovered.GetText() is var text && text != Message)
        {
            if (text is { Length: > 0 })
                Open(text);
            else
                EndHover(hovered);
        }
        if (Time.UnscaledNow >= endTime || hovered is not null && Input.CursorLock || hovered is null && belongsToWindow && !InputLock.Player.IsLocked)
        {
            hovered = null;
            panel.SceneObject.SetActive(false);
            return;
        }
        group.Alpha = Math.Min((endTime - Time.UnscaledNow) / FadeSeconds, 1);
        var area = (RectTransform)Transform;
        var position = hovered is not null && area.ToLocal(Input.MousePosition) is { } pointer
            ? pointer - area.Area.Min + pointerOffset
            : FindFreePosition(area, new((area.Width - panel.Width) / 2, area.Height - TopMargin));
        panel.AnchoredPosition = Vector2.Clamp(position, new(0, panel.Height), new(area.Width - panel.Width, area.Height));
    }

    static string JoinLines(string title, string description) => description.Length == 0 ? title : $"{title}\n{description.Replace("\\n", "\n")}";

    Vector2 FindFreePosition(RectTransform area, Vector2 position)
    {
        avoidedPanels.RemoveAll(static other => !other.SceneObject.Exists());
        while (avoidedPanels.Find(other => other.SceneObject.ActiveInHierarchy && other.GetBoundsIn(area).Overlaps(new(position.X, position.Y - panel.Height, panel.Width, panel.Height))) is { } covering)
            position.Y = covering.GetBoundsIn(area).Y - PanelSpacing;
        return position;
    }

    void Open(string text)
    {
        panel.SceneObject.SetActive(true);
        titleText.Value = text;
        Layout.RebuildNow(panel);
    }
}
