/*
 * Sets up and takes down what belongs to the player on this screen. MineStart builds the
 * inventory, interface and block selector, subscribes to the settings and the input lock, and
 * activates the controller last. ShutDownLocalPlayer ends those subscriptions and destroys the
 * scene objects, so the two must stay in step. RemoveLocalComponents strips a copy that needs no
 * controller or camera.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Sets up the local player's camera, input, UI and controller.</summary>
    void MineStart()
    {
        Instance = this;
        ApplySettings();
        // The event only reports later changes, hence the direct call above.
        SettingsManager.Applied += ApplySettings;
        rotation.Yaw = Transform.Euler.Y;
        _defaultInput = new DefaultInput();
        InitInventory();
        questMarker = new QuestMarker(Transform) { IsEnabled = QuestSystem.IsEnable };
        playerInterface = PlayerInterface.Build(QuickBar, Keys.Instance.touchControls, LeaveWorld, () => StartRoutine(Reviwe()), StuckManualRespawn);
        _mobileInput = playerInterface.mobileInput;
        AudioListenerMute.Existing?.Disable();
        blockSelector = Assets.Load<Template>(BlockSelector.Path)?.Instantiate().Get<BlockSelector>();
        playerInterface.Bind(this);
        InputLock.Player.Changed += ApplyInputLock;
        // A lock may already be held at this point, and Changed would not report it again.
        ApplyInputLock();
        // Without a controller the interface and input above still work; just the activation is
        // left out.
        if (!controller.Exists())
            return;
        controller.playerConfigData = configData;
        controller.playerStateData = stateData;
        controller.Activate(Runner.TickDelta);
    }

    void LeaveWorld()
    {
        // Input goes off first, because the quit is not awaited and frames may still run
        // meanwhile.
        inputEnable = false;
        GameManager.QuitToMainMenu().Forget();
    }

    void ShutDownLocalPlayer()
    {
        SettingsManager.Applied -= ApplySettings;
        InputLock.Player.Changed -= ApplyInputLock;
        InputLock.Player.Release(this);
        Input.CursorLock = Input.MouseAsTouch = false;
        // OrNull turns a missing or destroyed interface into null, so its SceneObject is not read.
        Destroy(playerInterface.OrNull()?.SceneObject);
        Destroy(blockSelector.OrNull()?.SceneObject);
    }

    /// <summary>Remote players need no controller or camera.</summary>
    void RemoveLocalComponents()
    {
        Destroy(controller);
        // Clearing the field makes null tests such as the one in UpdateFoV fail at once.
        controller = null;
        Destroy(cameraRig);
        Destroy(animationCamera.OrNull()?.SceneObject);
    }

    void ApplySettings()
    {
        stateData.isAutoJump = SettingsManager.AutoJump;
        stateData.invertX = SettingsManager.InvertX;
        stateData.invertY = SettingsManager.InvertY;
        // Inverting an axis flips the sign: a sensitivity of 0.5 gives 5, or -5 when inverted. The
        // flags must therefore be copied first.
        rotation.SetSensitivity(SettingsManager.SensitivityX * (stateData.invertX ? -10 : 10), SettingsManager.SensitivityY * (stateData.invertY ? -10 : 10));
        if (NetworkManager.Instance is { VoiceChatInitialized: true })
            SetMicVolume(SettingsManager.MicroVolume);
        ApplyCameraSettings();
        ReloadShaders();
        DropEntity.ReloadShaders();
        CreatureSystem.ReloadShaders();
        CharacterSystem.ReloadShaders();
    }
}
