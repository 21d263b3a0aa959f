namespace Tamberlyn.Game;

public enum WindowKind
{
    /// <summary>Stays open under windows that open later. Escape closes it.</summary>
    Stacked,

    /// <summary>Closes when another window opens, like the trade menu. Escape closes it.</summary>
    Exclusive,

    /// <summary>The inventory and the crafting stations. Exclusive, and their keys switch between them.</summary>
    Workspace,
}

/// <summary>Reports to the hub when a window opens or closes, however that happens: also when it hides or destroys itself.</summary>
public sealed class HubWindow : Component
{
    public PlayerInterface? Hub { get; set; }

    public WindowKind Kind { get; set; }

    /// <summary>It covers the lower edge of the screen, where the other windows leave room for the player's health and hunger.</summary>
    public bool IsAtBottom { get; set; }

    /// <summary>The window's own way to close, if hiding it is not enough.</summary>
    public Action? OnClose { get; set; }

    /// <summary>A key that closes the window, usually the one that opens it.</summary>
    public KeyBinding? CloseKey { get; set; }

    public void Close()
    {
        SafeEvent.Raise(OnClose);
        SceneObject.OrNull()?.SetActive(false);
    }

    protected override void OnEnable() => Hub.OrNull()?.OnWindowOpened(this);

    protected override void OnDisable() => Hub.OrNull()?.OnWindowClosed(this);
}
