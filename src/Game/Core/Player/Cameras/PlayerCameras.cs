namespace Tamberlyn.Game;

/// <summary>The local player's cameras. The view mode decides which of them renders.</summary>
public sealed class PlayerCameras
{
    /// <summary>Max extra field of view while sprinting, in degrees, and its rate of change per second.</summary>
    const float maxFoV = 20;
    const float speedFoV = 5;

    const float ZoomStepsPerSecond = 25;

    /// <summary>The player's own model is hidden while the third-person camera is closer than this.</summary>
    const float selfHideDistance = 0.85f;

    readonly ThirdPersonArm arm = new();
    readonly HeadBob headBob = new();
    Camera? borrowedChunkCamera;
    float _camera3rdOffset;
    float accumulatedFoV;

    /// <summary>Raised with the camera that has become active.</summary>
    public event Action<Camera>? Changed;

    /// <summary>The parent of everything that only the local player needs.</summary>
    public SceneObject Rig { get; private set; } = null!;

    /// <summary>Follows the head smoothly, with the bob.</summary>
    public Transform Eyes { get; private set; } = null!;

    /// <summary>Between <see cref="Eyes"/> and the camera, so that shakes and the bob don't overwrite each other.</summary>
    public Transform Shake { get; private set; } = null!;

    /// <summary>Its transform is the look direction in every view mode.</summary>
    public Camera FirstPerson { get; set; } = null!;
    public Camera ThirdPerson { get; private set; } = null!;

    /// <summary>Draws the arm over the first-person view, so that it never sinks into a wall.</summary>
    public Camera Hands { get; private set; } = null!;

    /// <summary>Off for a view without anything in front of the world.</summary>
    public bool ShowsHands
    {
        get;
        set => Hands.Enabled = (field = value) && FirstPerson.Enabled;
    } = true;

    public PlayerViewState View { get; set; }
    public bool IsThirdPerson { get; private set; }

    /// <summary>Whether the third-person camera looks at the player's face.</summary>
    public bool IsFront { get; private set; }

    public bool IsInsideBody => IsThirdPerson && arm.Distance < selfHideDistance;

    /// <summary>The camera from which visible chunks are searched.</summary>
    public Camera ChunkCamera => borrowedChunkCamera.OrNull() ?? (IsThirdPerson ? ThirdPerson : FirstPerson);

    /// <summary>Builds the cameras, switched off.</summary>
    /// <param name="eyes">Relative to the player.</param>
    public void Build(Transform player, Vector3 eyes)
    {
        Rig = new SceneObject("Cameras", player);
        Rig.SetActive(false);
        Eyes = new SceneObject("Eyes", Rig.Transform).Transform;
        Eyes.LocalPosition = eyes;
        Shake = new SceneObject("Shake", Eyes).Transform;
        FirstPerson = AddMainCamera("FirstPersonCamera", Shake, RenderLayers.FirstPersonMask);
        FirstPerson.ShadowOnlyMask = 1 << RenderLayers.OwnBody;
        FirstPerson.SceneObject.Add<AudioListener>();
        ThirdPerson = AddMainCamera("ThirdPersonCamera", Rig.Transform, RenderLayers.ThirdPersonMask);
        ThirdPerson.Enabled = false;
        Hands = new SceneObject("Hands", FirstPerson.Transform).Add<Camera>();
        (Hands.CullingMask, Hands.Background, Hands.Order, Hands.NearPlane) = (1 << RenderLayers.Hands, CameraBackground.DepthOnly, 1, 0.02f);
    }

    /// <summary>Lends another camera to the search for visible chunks; null gives it back.</summary>
    public void SetChunkCamera(Camera? value) => borrowedChunkCamera = value;

    /// <summary>Lengthens the third-person arm by the offset's length.</summary>
    public void SetArmOffset(Vector3 offset) => _camera3rdOffset = offset.Length();

    /// <summary>Switches the view without storing it in the settings.</summary>
    public void Activate(PlayerViewState view)
    {
        IsThirdPerson = view != PlayerViewState.First;
        IsFront = view == PlayerViewState.ThirdForward;
        View = view;
        FirstPerson.Enabled = !IsThirdPerson;
        Hands.Enabled = ShowsHands && !IsThirdPerson;
        ThirdPerson.Enabled = IsThirdPerson;
        Changed?.Invoke(IsThirdPerson ? ThirdPerson : FirstPerson);
    }

    /// <summary>Switches the view and stores it. Both third-person values give the view from behind, and are stored as 1.</summary>
    public void ActivateAndStore(PlayerViewState view)
    {
        var isThirdPerson = view != PlayerViewState.First;
        Activate(isThirdPerson ? PlayerViewState.ThirdBack : PlayerViewState.First);
        var stored = isThirdPerson ? PlayerViewState.ThirdForward : PlayerViewState.First;
        SettingsManager.CameraView = (int)stored;
        SettingsManager.SaveCamera(stored);
    }

    public void Disable() => FirstPerson.Enabled = ThirdPerson.Enabled = Hands.Enabled = false;

    /// <summary>Design builds only.</summary>
    public void SetCameraProjection(bool isOrthographic, float orthographicSize)
    {
        if (!Config.DesignBuild)
            return;
        foreach (var view in (ReadOnlySpan<Camera>)[FirstPerson, ThirdPerson])
        {
            (view.IsOrthographic, view.OrthographicSize) = (isOrthographic, orthographicSize);
            (view.NearPlane, view.FarPlane) = isOrthographic ? (-1000f, 3000f) : (0.1f, 1000f);
        }
    }

    /// <summary>Moves the third-person camera for this frame: 1 is away from the player, -1 towards.</summary>
    public void Zoom(float direction)
    {
        if (IsThirdPerson)
            arm.Zoom(direction * ZoomStepsPerSecond * Time.Delta);
    }

    public void UpdateFoV(bool isSprinting)
    {
        var previous = accumulatedFoV;
        accumulatedFoV = Math.Clamp(previous + speedFoV * (isSprinting ? Time.Delta : -Time.Delta), 0, maxFoV);
        if (accumulatedFoV != previous)
            ApplyCalculatedFoV();
    }

    public void ApplyCalculatedFoV() => FirstPerson.FieldOfView = ThirdPerson.FieldOfView = SettingsManager.ViewAngle + accumulatedFoV;

    /// <inheritdoc cref="HeadBob.MoveEyes"/>
    public void UpdateEyes(Vector3 head, LocalPlayer player, bool isWalking) => headBob.MoveEyes(Eyes, head, player, isWalking);

    /// <inheritdoc cref="ThirdPersonArm.Place"/>
    public void UpdateCamera3D(Vector3 pivot, float extraLength, bool isChasing) =>
        arm.Place(ThirdPerson, pivot, FirstPerson.Transform, IsFront, _camera3rdOffset + extraLength, isChasing);

    /// <inheritdoc cref="ThirdPersonArm.PlaceResting"/>
    public void UpdateRestingCamera(Vector3 pivot) => arm.PlaceResting(ThirdPerson, pivot, FirstPerson.Transform);

    /// <summary>Makes reach count from the player instead of the camera. Seen from the front, the player aims where the body looks.</summary>
    public Ray ToAimRay(Ray cameraRay)
    {
        if (!IsThirdPerson)
            return cameraRay;
        var eyes = FirstPerson.Transform;
        if (IsFront)
            return new Ray(eyes.Position, eyes.Forward);
        return new Ray(cameraRay.Origin + cameraRay.Direction * Math.Max(Vector3.Dot(eyes.Position - cameraRay.Origin, cameraRay.Direction), 0), cameraRay.Direction);
    }

    static Camera AddMainCamera(string name, Transform parent, int cullingMask)
    {
        var camera = new SceneObject(name, parent).Add<Camera>();
        (camera.IsMain, camera.PostProcessing, camera.CullingMask, camera.IsHidden) = (true, true, cullingMask, BlockOcclusion.IsHidden);
        return camera;
    }
}
