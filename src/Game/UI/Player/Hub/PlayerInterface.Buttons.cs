namespace Tamberlyn.Game;

/// <summary>The HUD's buttons in screen order, from left to right within each group.</summary>
public enum HudButtonId
{
    // Left of the quickbar.
    Craft,

    // Right of the quickbar.
    Inventory, Equipment,

    // Above those; shown only while they apply.
    Use, Mount, Dismount,

    // The toolbar at the top right.
    Developer, BuildingMode, TimeReward, BonusPack, Shop, Transport, Construction, Quests, PowerUps, Character, Emotes, CameraView, Map, Friends, Chat, Microphone, VoiceChat, Pause,
}

/// <summary>The HUD's buttons and keys.</summary>
public sealed partial class PlayerInterface
{
    readonly List<(HudButtonId Id, HudButton Button)> buttons = [];

    RectTransform toolbar = null!;
    RectTransform leftOfQuickbar = null!;
    RectTransform rightOfQuickbar = null!;
    RectTransform contextButtons = null!;

    /// <summary>Adds a button with a tool tip. Its key works whenever the player has control. Its object is named like "InventoryButton".</summary>
    /// <param name="icon">The name of a theme sprite.</param>
    public HudButton AddButton(HudButtonId id, string icon, TextSource caption, KeyBinding? key, Action onClick)
    {
        var row = id switch
        {
            HudButtonId.Craft => leftOfQuickbar,
            <= HudButtonId.Equipment => rightOfQuickbar,
            <= HudButtonId.Dismount => contextButtons,
            _ => toolbar,
        };
        var button = HudButton.Build(row, $"{id}Button", icon, caption, key, isTouch, onClick);
        button.Transform.SiblingIndex = row.Children.Count - 1 - buttons.Count(other => other.Id > id && other.Button.Transform.Parent == row);
        buttons.Add((id, button));
        return button;
    }

    /// <summary>Null if no system has added it.</summary>
    public HudButton? GetButton(HudButtonId id) => buttons.Find(entry => entry.Id == id).Button;

    void PollKeys()
    {
        if (!KeyboardInput.IsInputEnable() || PlayerActions.IsDeveloperModifierHeld)
            return;
        if (openWindows is [.., { CloseKey.IsDown: true } front])
            front.Close();
        else if (openWindows is [.., { Kind: WindowKind.Workspace }])
            buttons.Find(static entry => entry.Id <= HudButtonId.Equipment && entry.Button.IsKeyDown).Button?.Press();
        else if (!InputLock.Player.IsLocked)
            PollGameplayKeys(Keys.Instance);
    }

    void PollGameplayKeys(Keys keys)
    {
        // A clicked button must not keep the focus, or the jump key would click it again.
        if (EventSystem.Selected.Exists())
            EventSystem.Select(null);
        if (keys.toggleHud.IsDown)
            ToggleHud();
        if (keys.showPosition.IsDown)
            playerPosition.SceneObject.SetActive(!playerPosition.SceneObject.ActiveSelf);
        // A driver's number keys switch the lamps.
        if (PlayerEntity.Instance is not { IsInVehicle: true })
            quickbarView!.PollKeys();
        buttons.Find(static entry => entry.Button.IsKeyDown).Button?.Press();
    }

    /// <summary>Without the HUD, the arm is hidden as well, for screenshots.</summary>
    void ToggleHud()
    {
        SetMainViewState(!mainView.SceneObject.ActiveSelf);
        if (LocalPlayer.Instance is { } player)
            player.cameras.ShowsHands = mainView.SceneObject.ActiveSelf;
    }
}
