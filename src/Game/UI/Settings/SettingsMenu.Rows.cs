/*
 * Each helper puts a caption and a control in a card from AddRow and connects them in two
 * directions. Input from the player is written to currentSettings, and a refresher added to the
 * shared list copies the value back into the control. RefreshControls runs the whole list, so it
 * must be called after the working copy changes by other means.
 */
namespace Tamberlyn.Game;

/// <summary>The kinds of rows on a settings page. Each binds a control to a field of the working copy.</summary>
public sealed partial class SettingsMenu
{
    const float RowHeight = 68;
    const float RowControlHeight = 56;
    const float LabelWidth = 540;

    /// <summary>Each shows one value of the working copy in its control.</summary>
    readonly List<Action> refreshers = [];

    /// <summary>Returns the parent for the row's controls, which are right-aligned.</summary>
    static Transform AddRow(Transform page, TextSource caption)
    {
        var card = Ui.Card(page);
        card.Rect.SetLayoutSize(height: RowHeight);
        var label = Ui.Label(card.Transform).Localize(caption);
        (label.Wrap, label.AutoSize) = (false, true);
        // The label spans 24 to 564 and the controls start at 580, which leaves a gap of 16
        // between them.
        label.Rect.Pin(new(0, 0.5f), new(24, 0), new(LabelWidth, RowControlHeight));
        var controls = Ui.Row(card.Transform, spacing: 8);
        controls.Rect.Fill(LabelWidth + 40, 0, 16, 0);
        controls.ChildAlignment = TextAnchor.MiddleRight;
        return controls.Transform;
    }

    static void AddHeading(Transform page, TextSource caption)
    {
        var heading = Ui.Heading(page).Localize(caption);
        heading.Color = Theme.Current.gold;
        heading.Rect.SetLayoutSize(height: RowHeight);
    }

    static Button AddAction(Transform page, string name, TextSource caption, string icon, Action onClick, ButtonKind kind = ButtonKind.Normal)
    {
        var button = Ui.IconButton(AddRow(page, caption), icon, onClick, kind).Named(name);
        button.Rect.SetLayoutSize(140, RowControlHeight + 4);
        return button;
    }

    /// <summary>A link without an address gets no row.</summary>
    static void AddLink(Transform page, string name, TextSource caption, string url)
    {
        if (url.Length > 0)
            AddAction(page, name, caption, "globe", () => WebUtil.OpenUrl(url));
    }

    /// <summary>
    /// The refreshers look up currentSettings when they run, not when the row is built. A new
    /// working copy therefore needs no new rows, but it must be assigned before this call.
    /// </summary>
    void RefreshControls() => refreshers.ForEach(static refresh => refresh());

    Toggle AddSwitch(Transform page, string name, TextSource caption, Setting<bool> setting)
    {
        var background = Ui.Icon(AddRow(page, caption), "switch").PointAlongText().Named(name);
        background.RaycastTarget = true;
        var toggle = background.SceneObject.Add<Toggle>();
        toggle.TargetGraphic = background;
        toggle.Checkmark = Ui.Image(background.Transform, Theme.Current.Sprite("switchOn"));
        // Only the player's input goes through Edit. The refresher below uses SetSilently, so that
        // showing a value is not taken for a change.
        toggle.OnValueChanged.AddListener(isOn => Edit(settings => settings.Set(setting, isOn)));
        refreshers.Add(() => toggle.SetSilently(currentSettings.Get(setting)));
        // Makes the switch easier to hit than its small icon alone.
        return toggle.ExtendHitArea(16);
    }

    /// <summary>
    /// Reads the field inside the lambdas, so the row follows the working copy of the moment.
    /// </summary>
    Slider AddSlider(Transform page, string name, TextSource caption, Setting<float> setting, float min, float max, Func<float, string> format) =>
        AddSlider(page, name, caption, () => currentSettings.Get(setting), value => currentSettings.Set(setting, value), min, max, format);

    Slider AddSlider(Transform page, string name, TextSource caption, Func<float> get, Action<float> set, float min, float max, Func<float, string> format)
    {
        var row = AddRow(page, caption);
        // Starts at the minimum until the first refresh supplies the real value. Edit's argument
        // is ignored because the setter already writes to the working copy.
        var slider = Ui.Slider(row, min, max, min, value => Edit(_ => set(value))).Named(name);
        var label = MenuFrame.AddCaption(row, alignment: TextAnchor.MiddleRight);
        label.Rect.SetLayoutSize(80, RowControlHeight);
        refreshers.Add(() =>
        {
            slider.SetSilently(get());
            // Formats the stored value, not the slider's position, so any rounding by the setter
            // shows in the label.
            label.Value = format(get());
        });
        return slider;
    }

    void AddChoice(Transform page, string name, TextSource caption, Setting<int> setting, Func<LocalizationData, string[]> options, Action onPrevious, Action onNext)
    {
        var row = AddRow(page, caption);
        Ui.IconButton(row, "arrowLeft", onPrevious).PointAlongText().Named($"Previous{name}").Rect.SetLayoutSize(height: RowControlHeight + 4);
        var dropdown = GameUi.Dropdown(row, name, options);
        dropdown.Rect.SetLayoutSize(height: RowControlHeight);
        // Stores the option's index as the value, straight into the working copy, whereas switches
        // and sliders go through Edit. The arrows only call the actions passed in, which have to
        // change the setting themselves.
        dropdown.OnValueChanged.AddListener(index => currentSettings.Set(setting, index));
        Ui.IconButton(row, "arrowRight", onNext).PointAlongText().Named($"Next{name}").Rect.SetLayoutSize(height: RowControlHeight + 4);
        refreshers.Add(() => dropdown.SetSilently(currentSettings.Get(setting)));
    }
}
