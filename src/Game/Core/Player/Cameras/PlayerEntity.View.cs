namespace Tamberlyn.Game;

/// <summary>The local player's view modes: which camera renders, and what it shows of the player.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The first-person camera. Its transform is the look direction in every view mode.</summary>
    public Camera? camera;
    public Camera? camera3rdView;

    /// <summary>Draws the arm over the first-person view, so that it never sinks into a wall.</summary>
    public Camera? handsCamera;

    /// <summary>The parent of everything that only the local player needs.</summary>
    public SceneObject? cameraRig;

    public PlayerViewState viewState;
    public bool isFront;
    public bool is3DCameraActive;

    Camera? borrowedChunkCamera;

    /// <summary>Raised with the camera that has become active.</summary>
    public event Action<Camera>? CameraChanged;

    public Camera? camera1stView => camera;

    /// <summary>The camera from which visible chunks are searched.</summary>
    public Camera? chunkUpdateCamera => borrowedChunkCamera.OrNull() ?? (is3DCameraActive ? camera3rdView : camera);

    /// <summary>Lends another camera to the search for visible chunks; null gives it back.</summary>
    public void SetChunkCamera(Camera? value) => borrowedChunkCamera = value;

    /// <summary>Switches the view and stores it. Both third-person values give the view from behind, and are stored as 1.</summary>
    public void SetCameraMode(int newViewState)
    {
        var isThirdPerson = newViewState != (int)PlayerViewState.First;
        isFront = false;
        ActivateCamera(isThirdPerson);
        var stored = isThirdPerson ? PlayerViewState.ThirdForward : PlayerViewState.First;
        SettingsManager.CameraView = (int)stored;
        SettingsManager.SaveCamera(stored);
    }

    /// <summary>In third person, chooses between the view from the front and from behind.</summary>
    public void Set3DCameraMode(bool front)
    {
        if (!is3DCameraActive)
            return;
        isFront = front;
        ActivateCamera(isThirdPerson: true);
    }

    /// <summary>Hands the screen to another camera until <see cref="EnableCamera"/>.</summary>
    public void DisableCamera() => camera!.Enabled = camera3rdView!.Enabled = handsCamera!.Enabled = false;

    public void EnableCamera() => SetCameraMode((int)viewState);

    void ActivateCamera(bool isThirdPerson)
    {
        is3DCameraActive = isThirdPerson;
        viewState = !isThirdPerson ? PlayerViewState.First : isFront ? PlayerViewState.ThirdForward : PlayerViewState.ThirdBack;
        camera!.Enabled = handsCamera!.Enabled = !isThirdPerson;
        camera3rdView!.Enabled = isThirdPerson;
        CameraChanged?.Invoke(isThirdPerson ? camera3rdView : camera);
    }

    void ApplyCameraSettings()
    {
        if (!cameraRig.Exists())
            return;
        if (IsInVehicle)
            vehicleInteraction.OverrideOriginalViewState(SettingsManager.CameraView == 0 ? PlayerViewState.First : PlayerViewState.ThirdBack);
        else if (is3DCameraActive != (SettingsManager.CameraView != 0))
            SetCameraMode(SettingsManager.CameraView);
        ApplyCalculatedFoV();
        SetCameraProjection(SettingsManager.IsOrthographicEnabled, SettingsManager.OrthographicSize);
    }

    /// <summary>Design builds only.</summary>
    void SetCameraProjection(bool isOrthographicEnabled, float orthographicSize)
    {
        if (!Config.DesignBuild)
            return;
        foreach (var view in (ReadOnlySpan<Camera>)[camera!, camera3rdView!])
        {
            (view.IsOrthographic, view.OrthographicSize) = (isOrthographicEnabled, orthographicSize);
            (view.NearPlane, view.FarPlane) = isOrthographicEnabled ? (-1000f, 3000f) : (0.1f, 1000f);
        }
    }

    void UpdateView()
    {
        UpdateWalking();
        GetRotateInput();
        Rotate();
        if (!cameraRig.Exists())
            return;
        HandleViewKeys(Keys.Instance);
        UpdateCameraBob();
        UpdateFoV();
        if (is3DCameraActive)
            UpdateCamera3D();
    }

    void HandleViewKeys(Keys keys)
    {
        if (!inputEnable || !KeyboardInput.IsInputEnable())
            return;
        if (keys.zoomIn.IsHeld && is3DCameraActive)
            thirdPersonArm.Zoom(-ZoomStepsPerSecond * Time.Delta);
        if (keys.zoomOut.IsHeld && is3DCameraActive)
            thirdPersonArm.Zoom(ZoomStepsPerSecond * Time.Delta);
        if (keys.wave.IsDown)
            PlayPlayerAnimationActionLPC(HelloState, showAnimationCamera: false);
    }

    /// <summary>First person, from behind, from the front.</summary>
    internal void CycleView()
    {
        if (viewState == PlayerViewState.ThirdBack)
            Set3DCameraMode(front: true);
        else
            SetCameraMode((int)(viewState == PlayerViewState.First ? PlayerViewState.ThirdBack : PlayerViewState.First));
    }
}
