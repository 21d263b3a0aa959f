using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Layer of the local player's model: hidden from its own camera, visible to others.</summary>
    const int LocalModelLayer = 17;

    /// <summary>Sets up the local player's camera, input, UI and controller.</summary>
    void MineStart()
    {
        Instance = this;
        ApplySettings();
        SettingsManager.Applied += ApplySettings;
        _rotationX = Transform.Euler.Y;
        _defaultInput = new DefaultInput();
        HideLocalModel();
        InitInventory();
        playerInterface = PlayerInterface.Build(QuickBar, Inventory, Keys.Instance.touchControls, LeaveWorld, () => StartRoutine(Reviwe()), StuckManualRespawn);
        _mobileInput = playerInterface.mobileInput;
        if (WorldEntity.Instance is { online: true } && NetworkManager.Instance is { } hub)
            playerInterface.AddVoiceView(() => hub.EnableVoiceChat(!hub.IsMicroActive), () => hub.ToggleMuteAll());
        InputLock.Player.Changed += ApplyInputLock;
        ApplyInputLock();
        if (!controller.Exists())
            return;
        controller.playerConfigData = configData;
        controller.playerStateData = stateData;
        controller.Activate(Runner.TickDelta);
    }

    /// <summary>Hides the player's own model from the first-person camera.</summary>
    void HideLocalModel()
    {
        if (camera is null)
            return;
        camera.CullingMask &= ~(1 << LocalModelLayer);
        camera.ShadowOnlyMask |= 1 << LocalModelLayer;
        foreach (var part in model.OrNull()?.GetAllInChildren<Drawable>(includeInactive: true) ?? [])
            part.SceneObject.Layer = LocalModelLayer;
    }

    void LeaveWorld()
    {
        inputEnable = false;
        GameManager.QuitToMainMenu().Forget();
    }

    void ShutDownLocalPlayer()
    {
        SettingsManager.Applied -= ApplySettings;
        InputLock.Player.Changed -= ApplyInputLock;
        InputLock.Player.Release(this);
        Input.CursorLock = Input.MouseAsTouch = false;
        Destroy(playerInterface.OrNull()?.SceneObject);
    }

    /// <summary>Remote players need no controller or camera.</summary>
    void RemoveLocalComponents()
    {
        Destroy(controller);
        controller = null;
        Destroy(camera.OrNull()?.SceneObject);
        // Nobody plays the official server's own player.
        if (CustomPropertiesNetwork.Instance is { OfficialServerValue: true } && Object!.InputAuthority == Runner!.MasterPlayer)
            model.OrNull()?.SetActive(false);
    }

    void ApplySettings()
    {
        stateData.isAutoJump = SettingsManager.AutoJump;
        stateData.invertX = SettingsManager.InvertX;
        stateData.invertY = SettingsManager.InvertY;
        _sensitivityX = SettingsManager.SensitivityX * (stateData.invertX ? -10 : 10);
        _sensitivityY = SettingsManager.SensitivityY * (stateData.invertY ? -10 : 10);
        ApplyCalculatedFoV();
    }
}
