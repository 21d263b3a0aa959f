/*
 * Shows the three balances as clickable counters and keeps them current. While enabled, a view
 * listens to CurrencyManager's static events: a changed balance rewrites all three labels, and a
 * gain starts a pulse that OnFrame plays out on that currency's icon. Clicks only raise the static
 * ShopRequested event, so opening the shop is left to its subscribers.
 */
namespace Tamberlyn.Game;

/// <summary>The three balance counters. Every view follows the balances while it is active, so a window can have one of its own.</summary>
public sealed partial class CurrencyView : Component
{
    public const float CounterWidth = 168;
    public const float Height = 56;

    const float Spacing = 10;
    const float PulseSeconds = 0.45f;
    const float PulseScale = 0.5f;

    public Text? goldAmount;
    public Text? diamondAmount;
    public Text? keysAmount;

    // Indexed by CurrencyType.
    readonly Image?[] icons = new Image?[3];
    /// <summary>
    /// Seconds left of each icon's pulse, 0 at rest, with the same index as icons.
    /// </summary>
    readonly float[] pulseTimeLeft = new float[3];

    /// <summary>Raised when the player asks for the currency shop, with the category to select, if any.</summary>
    public static event Action<CurrencyType?>? ShopRequested;

    /// <summary>Builds a row of counters with a fixed size. Place it with <c>Rect.Pin</c> or in a layout group.</summary>
    public static CurrencyView Build(Transform parent)
    {
        var row = Ui.Row(parent, Spacing, name: nameof(CurrencyView));
        row.Rect.Pin(Vector2.One, new(-24, -24), Size).SetLayoutSize(Size.X, Size.Y);
        var view = row.SceneObject.Add<CurrencyView>();
        view.goldAmount = view.AddCounter(CurrencyType.Gold, OnClickGold);
        view.diamondAmount = view.AddCounter(CurrencyType.Diamonds, OnClickDiamond);
        view.keysAmount = view.AddCounter(CurrencyType.Keys, OnClickKeys);
        // The labels are assigned only after the component is added, so an OnEnable that ran
        // during Add had none to fill.
        view.UpdateCurrency();
        return view;
    }

    /// <summary>
    /// Three counters and the two gaps between them: 3 * 168 + 2 * 10 = 524 wide. A further counter
    /// needs both factors raised.
    /// </summary>
    public static Vector2 Size => new(3 * CounterWidth + 2 * Spacing, Height);

    public RectTransform Rect => (RectTransform)Transform;

    public static void ShowShopMenu(CurrencyType type) => ShopRequested?.Invoke(type);

    public static void OnClickGold() => ShopRequested?.Invoke(CurrencyType.Gold);

    public static void OnClickDiamond() => ShopRequested?.Invoke(CurrencyType.Diamonds);

    public static void OnClickKeys() => ShopRequested?.Invoke(CurrencyType.Keys);

    /// <summary>Shortens a balance to its three leading digits, without rounding: 1,239 is "1.23K".</summary>
    public static string FormatValue(int balance)
    {
        var unit = 1;
        // Stops at the power of ten that leaves at most three digits. For 12,345 that is 100, so
        // the integer division gives 123 and the value 12,300, shown as 12.3K. Cutting off keeps
        // 999,999 at 999K. A negative balance skips the loop and is shown in full.
        while (balance / unit >= 1000)
            unit *= 10;
        var value = unit * (balance / unit);
        return value switch
        {
            >= 1_000_000_000 => LocalizationManager.FormatNumber(value / 1e9, "0.##") + "B",
            >= 1_000_000 => LocalizationManager.FormatNumber(value / 1e6, "0.##") + "M",
            >= 1_000 => LocalizationManager.FormatNumber(value / 1e3, "0.##") + "K",
            _ => LocalizationManager.FormatNumber(value),
        };
    }

    public void UpdateCurrency()
    {
        FormatValueAndSet(CurrencyType.Gold, goldAmount);
        FormatValueAndSet(CurrencyType.Diamonds, diamondAmount);
        FormatValueAndSet(CurrencyType.Keys, keysAmount);
    }

    /// <summary>Pulses the icon of the currency.</summary>
    public void PlayAnimation(CurrencyType type)
    {
        // An undefined value would index outside the array. A gain during a pulse restarts it.
        if (Enum.IsDefined(type))
            pulseTimeLeft[(int)type] = PulseSeconds;
    }

    protected override void OnEnable()
    {
        CurrencyManager.BalanceChanged += UpdateCurrency;
        CurrencyManager.Gained += PlayAnimation;
        UpdateCurrency();
    }

    protected override void OnDisable()
    {
        // The events are static, so without this they would keep calling and holding on to a
        // disabled view.
        CurrencyManager.BalanceChanged -= UpdateCurrency;
        CurrencyManager.Gained -= PlayAnimation;
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < icons.Length; i++)
        {
            if (pulseTimeLeft[i] <= 0 || icons[i] is not { } icon)
                continue;
            // Stopping at exactly 0 makes the last frame set the scale to 1. A negative remainder
            // would make the sine negative and leave the icon too small.
            pulseTimeLeft[i] = Math.Max(pulseTimeLeft[i] - Time.UnscaledDelta, 0);
            // Half a sine wave: scale 1 at the start, 1.5 halfway through, and 1 again at the end.
            icon.Rect.LocalScale = new Vector3(1 + PulseScale * MathF.Sin(MathF.PI * pulseTimeLeft[i] / PulseSeconds));
        }
    }

    static void FormatValueAndSet(CurrencyType type, Text? label)
    {
        if (label.Exists())
            label.Value = FormatValue(CurrencyManager.GetCurrency(type));
    }

    Text AddCounter(CurrencyType type, Action onClick)
    {
        var background = Ui.SlicedImage(Transform, "textField", $"{type}Counter");
        // The background is the button's clickable surface, so it has to receive raycasts.
        background.RaycastTarget = true;
        background.Rect.SetLayoutSize(CounterWidth, Height);
        var button = background.SceneObject.Add<Button>();
        button.TargetGraphic = background;
        button.OnClick.AddListener(onClick);
        // Stored under the currency's index, where OnFrame looks for the icon to pulse.
        var icon = icons[(int)type] = Ui.Icon(background.Transform, CurrencyManager.GetIcon(type), 48);
        icon.Rect.Anchor(new(0, 0.5f), new(0, 0.5f)).AnchoredPosition = new(30, 0);
        var label = Ui.Label(background.Transform, alignment: TextAnchor.MiddleRight).Named($"{type}Amount");
        (label.Bold, label.Wrap, label.AutoSize) = (true, false, true);
        label.Rect.Fill(56, 4, 16, 4);
        return label;
    }
}
