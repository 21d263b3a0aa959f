namespace Tamberlyn.Game;

/// <summary>What the cameras follow.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>What the camera looks at above the cell of a bed or chair, in blocks.</summary>
    const float RestingPivotHeight = 0.5f;

    public readonly PlayerCameras cameras = new();

    public PortraitCamera? animationCamera;
    internal EmotePortrait? emotePortrait;

    /// <summary>Whether there is movement input.</summary>
    bool isWalking;

    /// <summary>Raised with the camera that has become active.</summary>
    public event Action<Camera>? CameraChanged { add => cameras.Changed += value; remove => cameras.Changed -= value; }

    SceneObject? cameraRig => cameras.Rig;
    public Transform? cameraShakeTransform => cameras.Shake;
    public Camera? camera { get => cameras.FirstPerson; set => cameras.FirstPerson = value!; }
    Camera? camera1stView => cameras.FirstPerson;
    public Camera? handsCamera => cameras.Hands;
    Camera? chunkUpdateCamera => cameras.ChunkCamera;
    public PlayerViewState viewState { get => cameras.View; set => cameras.View = value; }
    public bool is3DCameraActive => cameras.IsThirdPerson;

    public void SetChunkCamera(Camera? value) => cameras.SetChunkCamera(value);

    /// <summary>Lengthens the third-person arm by the offset's length, for vehicles. A mount adds its own.</summary>
    public void Set3rdCameraOffset(Vector3 offset) => cameras.SetArmOffset(offset);

    /// <summary>Switches the view and stores it. Both third-person values give the view from behind.</summary>
    public void SetCameraMode(int newViewState) => cameras.ActivateAndStore((PlayerViewState)newViewState);

    /// <summary>In third person, chooses between the view from the front and from behind.</summary>
    public void Set3DCameraMode(bool front)
    {
        if (is3DCameraActive)
            cameras.Activate(front ? PlayerViewState.ThirdForward : PlayerViewState.ThirdBack);
    }

    /// <summary>Hands the screen to another camera until <see cref="EnableCamera"/>.</summary>
    public void DisableCamera() => cameras.Disable();

    public void EnableCamera() => SetCameraMode((int)viewState);

    /// <summary>First person, from behind, from the front.</summary>
    internal void CycleView()
    {
        if (viewState == PlayerViewState.ThirdBack)
            Set3DCameraMode(front: true);
        else
            SetCameraMode((int)(viewState == PlayerViewState.First ? PlayerViewState.ThirdBack : PlayerViewState.First));
    }

    void ApplyCameraSettings()
    {
        if (!cameraRig.Exists())
            return;
        if (Entity.IsInVehicle)
            Entity.vehicleInteraction.OverrideOriginalViewState(SettingsManager.CameraView == 0 ? PlayerViewState.First : PlayerViewState.ThirdBack);
        else if (is3DCameraActive != (SettingsManager.CameraView != 0))
            SetCameraMode(SettingsManager.CameraView);
        cameras.ApplyCalculatedFoV();
        cameras.SetCameraProjection(SettingsManager.IsOrthographicEnabled, SettingsManager.OrthographicSize);
    }

    void UpdateView()
    {
        isWalking = AcceptsInput && !Entity.IsInVehicle && (_mobileInput.Exists() ? controller.horizontalSpeed > 0 : Keys.Instance.Movement != default);
        GetRotateInput();
        Rotate();
        if (!cameraRig.Exists())
            return;
        HandleViewKeys(Keys.Instance);
        Entity.headTransform!.LocalPosition = (Entity.stateData.isCrouched ? Entity.cameraLocalPositionCrounch : Entity.cameraLocalPositionStand) + Entity.MountCameraOffset;
        cameras.UpdateEyes(Entity.headTransform.LocalPosition, this, isWalking);
        cameras.UpdateFoV(isSprinting: Entity.stateData.isAccelerated && isWalking);
        if (cameras.IsFront && (restInBedInteraction.IsResting || sitInChairInteraction.IsInChair))
            cameras.UpdateRestingCamera(Entity.Transform.Position + Vector3.UnitY * RestingPivotHeight);
        else if (IsHoldingManualPreview && TemplatePreviewMesher.instance is { } mesher)
            mesher.PlaceCamera(cameras.ThirdPerson, cameras.FirstPerson.Transform.Forward);
        else if (is3DCameraActive)
            cameras.UpdateCamera3D(GetCameraPivot(), Entity.MountCameraOffset.Length(), isChasing: Entity.IsInVehicle);
    }

    void HandleViewKeys(Keys keys)
    {
        if (!inputEnable || !KeyboardInput.IsInputEnable())
            return;
        if (keys.zoomIn.IsHeld)
            cameras.Zoom(-1);
        if (keys.zoomOut.IsHeld)
            cameras.Zoom(1);
        if (keys.wave.IsDown)
            PlayPlayerAnimationActionLPC(PlayerEntity.HelloState, showAnimationCamera: false);
    }

    Vector3 GetCameraPivot() => Entity.Transform.Position + new Vector3(0, Entity.stateData.isCrouched ? 1.27f : 1.57f, 0);
}
