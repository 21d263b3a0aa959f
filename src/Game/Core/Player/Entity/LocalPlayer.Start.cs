/*
 * Brings the local player to life on spawning and takes it down again. MineStart reads the
 * settings, builds the input and the interface, and activates the controller last, once its config
 * and state data are assigned. It also subscribes to two events that outlive the player, and
 * ShutDown must undo both.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>What the player gets when it spawns, and gives back when it leaves.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Sets up cameras, input, UI and controller.</summary>
    internal void MineStart()
    {
        PlayerTemplate.AddLocalParts(this);
        ApplySettings();
        SettingsManager.Applied += ApplySettings;
        rotation.Yaw = Entity.Transform.Euler.Y;
        _defaultInput = new DefaultInput();
        InitInventory();
        questMarker = new QuestMarker(Entity.Transform) { IsEnabled = QuestSystem.IsEnable };
        playerInterface = PlayerInterface.Build(QuickBar, Keys.Instance.touchControls, LeaveWorld, () => Entity.StartRoutine(Reviwe()), StuckManualRespawn);
        // Comes from the interface, so it can only be read after Build.
        _mobileInput = playerInterface.mobileInput;
        AudioListenerMute.Existing?.Disable();
        Actions.blockSelector = Assets.Load<Template>(BlockSelector.Path)?.Instantiate().Get<BlockSelector>();
        playerInterface.Bind(this);
        InputLock.Player.Changed += ApplyInputLock;
        // Picks up a lock that was taken before the subscription, for which no event would come.
        ApplyInputLock();
        controller.playerConfigData = Entity.configData;
        controller.playerStateData = Entity.stateData;
        controller.Activate(Runner.TickDelta);
    }

    void LeaveWorld()
    {
        inputEnable = false;
        GameManager.QuitToMainMenu().Forget();
    }

    internal void ShutDown()
    {
        // Otherwise the event would keep this player reachable and call it after it has left.
        SettingsManager.Applied -= ApplySettings;
        InputLock.Player.Changed -= ApplyInputLock;
        InputLock.Player.Release(Entity);
        Input.CursorLock = Input.MouseAsTouch = false;
        // OrNull skips an interface that was never built or is already destroyed.
        EngineObject.Destroy(playerInterface.OrNull()?.SceneObject);
        EngineObject.Destroy(Actions.blockSelector.OrNull()?.SceneObject);
    }

    void ApplySettings()
    {
        controller.isAutoJump = SettingsManager.AutoJump;
        // Inverting an axis flips the sign: a setting of 0.5 gives 5, or -5 when inverted.
        rotation.SetSensitivity(SettingsManager.SensitivityX * (SettingsManager.InvertX ? -10 : 10), SettingsManager.SensitivityY * (SettingsManager.InvertY ? -10 : 10));
        if (NetworkManager.Instance is { VoiceChatInitialized: true })
            SetMicVolume(SettingsManager.MicroVolume);
        ApplyCameraSettings();
        PlayerEntity.ReloadShaders();
        DropEntity.ReloadShaders();
        CreatureSystem.ReloadShaders();
        CharacterSystem.ReloadShaders();
    }
}
