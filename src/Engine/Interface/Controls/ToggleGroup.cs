namespace Tamberlyn.Engine;

/// <summary>Lets at most one of its toggles be on.</summary>
public sealed class ToggleGroup : UiComponent
{
    readonly List<Toggle> toggles = [];

    /// <summary>If true, clicking the active toggle turns it off and leaves none selected.</summary>
    public bool AllowSwitchOff { get; set; }

    /// <summary>The one that is on, or null.</summary>
    public Toggle? Active => toggles.Find(static toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn)
            SwitchOffOthers(toggle, notify: false);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal bool KeepsOn(Toggle toggle) => !AllowSwitchOff && IsActiveAndEnabled && toggle.IsOn;

    internal void SwitchOffOthers(Toggle selected, bool notify)
    {
        foreach (var toggle in toggles.ToArray())
            if (toggle != selected && toggle.IsOn)
                toggle.SwitchOff(notify);
    }
}
