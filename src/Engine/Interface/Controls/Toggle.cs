namespace Tamberlyn.Engine;

/// <summary>A checkbox, or a radio button when it is in a group.</summary>
public sealed class Toggle : Clickable
{
    bool isOn;
    ToggleGroup? group;

    /// <summary>Raised with the new value, also for changes made by code.</summary>
    public UiEvent<bool> OnValueChanged { get; } = new();

    public bool IsOn { get => isOn; set => Set(value, notify: true); }

    /// <summary>Shown while the toggle is on.</summary>
    public Graphic? Checkmark { get; set { field = value; UpdateCheckmark(); } }

    /// <summary>Shown while it is off.</summary>
    public Graphic? OffMark { get; set { field = value; UpdateCheckmark(); } }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (group == value)
                return;
            group.OrNull()?.Remove(this);
            group = value;
            group.OrNull()?.Add(this);
        }
    }

    public void SetSilently(bool value) => Set(value, notify: false);

    public override void Click()
    {
        if (!IsActiveAndEnabled || !IsInteractable)
            return;
        RaiseClicked();
        IsOn = !isOn;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateCheckmark();
    }

    protected override void Release()
    {
        Group = null;
        base.Release();
    }

    void Set(bool value, bool notify)
    {
        if (isOn == value || !value && group.OrNull()?.KeepsOn(this) == true)
            return;
        isOn = value;
        UpdateCheckmark();
        if (isOn)
            group.OrNull()?.SwitchOffOthers(this, notify);
        if (notify)
            OnValueChanged.Invoke(isOn);
    }

    /// <summary>Turns the toggle off even if its group requires one to be on, as when another toggle is selected.</summary>
    internal void SwitchOff(bool notify)
    {
        isOn = false;
        UpdateCheckmark();
        if (notify)
            OnValueChanged.Invoke(false);
    }

    void UpdateCheckmark()
    {
        if (Checkmark.Exists())
            Checkmark.Enabled = isOn;
        if (OffMark.Exists())
            OffMark.Enabled = !isOn;
    }
}
