using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>The local player's own body, which other cameras may show.</summary>
    const int OwnBodyLayer = 17;

    /// <summary>The player of this peer takes over: its eyes, its input and its legs.</summary>
    void MineStart()
    {
        Instance = this;
        ApplySettings();
        SettingsManager.Applied += ApplySettings;
        _rotationX = Transform.Euler.Y;
        _defaultInput = new DefaultInput();
        HideBody();
        playerInterface = PlayerInterface.Build(configData.quickbar);
        _mobileInput = playerInterface.mobileInput;
        TakeMouse(true);
        if (!controller.Exists())
            return;
        controller.playerConfigData = configData;
        controller.playerStateData = stateData;
        controller.Activate(Runner.TickDelta);
    }

    /// <summary>One doesn't see one's own face from within.</summary>
    void HideBody()
    {
        if (camera is null)
            return;
        camera.CullingMask &= ~(1 << OwnBodyLayer);
        foreach (var part in model.OrNull()?.GetAllInChildren<MeshRenderer>(includeInactive: true) ?? [])
            part.SceneObject.Layer = OwnBodyLayer;
    }

    void StopControl()
    {
        SettingsManager.Applied -= ApplySettings;
        Input.CursorLock = Input.MouseAsTouch = false;
        Destroy(playerInterface.OrNull()?.SceneObject);
    }

    /// <summary>Others have neither eyes nor legs here.</summary>
    void RemoveLocalParts()
    {
        Destroy(controller);
        Destroy(camera.OrNull()?.SceneObject);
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
