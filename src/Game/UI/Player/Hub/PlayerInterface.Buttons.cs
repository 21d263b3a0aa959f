namespace Tamberlyn.Game;

/// <summary>The HUD's buttons, in screen order from left to right: first those beside the quickbar, then the toolbar at the top right.</summary>
public enum HudButtonId
{
    Craft, Inventory, Equipment,
    Shop, Construction, Quests, PowerUps, Character, Emotes, CameraView, Map, Friends, Chat, Microphone, VoiceChat, Pause,
}

/// <summary>The HUD's buttons and their keys.</summary>
public sealed partial class PlayerInterface
{
    readonly List<(HudButtonId Id, HudButton Button)> buttons = [];

    RectTransform toolbar = null!;
    RectTransform leftOfQuickbar = null!;
    RectTransform rightOfQuickbar = null!;

    /// <summary>Adds a button with a tool tip. Its key works whenever the player has control. Its object is named like "InventoryButton".</summary>
    /// <param name="icon">The name of a theme sprite.</param>
    public HudButton AddButton(HudButtonId id, string icon, TextSource caption, KeyBinding? key, Action onClick)
    {
        var bar = id switch { HudButtonId.Craft => leftOfQuickbar, <= HudButtonId.Equipment => rightOfQuickbar, _ => toolbar };
        var button = HudButton.Build(bar, $"{id}Button", icon, caption, mobileInput is null ? key : null, onClick);
        button.Key = key;
        button.Transform.SiblingIndex = buttons.Count(other => other.Id < id && other.Button.Transform.Parent == bar);
        buttons.Add((id, button));
        return button;
    }

    /// <summary>Null if no system has added it.</summary>
    public HudButton? GetButton(HudButtonId id) => buttons.Find(entry => entry.Id == id).Button;

    void AddButtonBars(Transform main)
    {
        toolbar = AddBar("Toolbar", Vector2.One, Vector2.One, new(-20, -16));
        leftOfQuickbar = AddBar("LeftOfQuickbar", new(0.5f, 0), Vector2.UnitX, new(-330, 24));
        rightOfQuickbar = AddBar("RightOfQuickbar", new(0.5f, 0), Vector2.Zero, new(330, 24));

        RectTransform AddBar(string name, Vector2 anchor, Vector2 pivot, Vector2 position)
        {
            var bar = Ui.Row(main, spacing: 8, name: name).Rect.Anchor(anchor, anchor).FitContents(width: true);
            (bar.Pivot, bar.AnchoredPosition) = (pivot, position);
            return bar;
        }
    }

    void PollKeys()
    {
        if (!KeyboardInput.IsInputEnable())
            return;
        if (openWindows is [.., { CloseKey.IsDown: true } front] && !pauseMenu!.IsActive)
            front.Close();
        else if (!InputLock.Player.IsLocked)
            buttons.Find(static entry => entry.Button.IsKeyDown).Button?.Press();
    }
}
