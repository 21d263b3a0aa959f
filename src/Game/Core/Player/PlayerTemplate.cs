/*
 * Assembles a player in two stages. Build makes what every copy of a player has: state, collider,
 * network components, model and head. AddLocalParts then adds the cameras and first-person hands
 * to the player controlled on this machine, and needs an object that Build has finished.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Builds the player's scene object and its components.</summary>
static class PlayerTemplate
{
    public const string Path = "Prefabs/Player/PlayerNoInterfacePrefab";
    public const string HandAnimationsPath = "Animations/hands";

    public static void Register() => Template.Register(Path, Build);

    static SceneObject Build()
    {
        var root = new SceneObject("Player");
        var player = root.Add<PlayerEntity>();
        // Loaded first, because the starting health is taken from it.
        player.configData = PlayerConfigData.Load();
        player.stateData.health = player.configData.maxHealth;
        root.Add<PlayerControllerNetwork>();
        // Centered at 0.9 with a height of 1.8, the capsule reaches from 0 to 1.8, which puts the
        // root's origin at the feet.
        var body = root.Add<CapsuleCollider>();
        (body.Center, body.Radius, body.Height) = (new(0, 0.9f, 0), 0.3f, 1.8f);
        root.Add<NetworkTransform>();
        var networkObject = root.Add<NetworkObject>();
        networkObject.AllowsGuestSpawn = true;
        networkObject.IsAvatar = true;
        AddModel(player, root.Transform);
        player.headTransform = new SceneObject("Head", root.Transform).Transform;
        player.headTransform.LocalPosition = player.cameraLocalPositionStand;
        player.audioData = new PlayerAudioData();
        player.labels = new PlayerLabels(root.Transform);
        return root;
    }

    /// <summary>Adds what the copies of other players don't need.</summary>
    public static void AddLocalParts(LocalPlayer player)
    {
        var root = player.Entity.SceneObject;
        // Turns the layer's index into a mask with that one bit set; index 3 would give 8.
        player.controller.vehicleLayerMask = 1 << RenderLayers.Vehicle;
        // Has to come before AddHands, which hangs its objects on the hands camera built here.
        player.cameras.Build(root.Transform, player.Entity.cameraLocalPositionStand);
        AddHands(player, player.cameras.Hands.SceneObject);
        player.animationCamera = PortraitCamera.Build("AnimationCamera", root.Transform, RenderLayers.OwnBody, distance: 4.2f);
    }

    static void AddModel(PlayerEntity player, Transform root)
    {
        // Comes first, since the model, animator, shadow and hand bone are all taken from its
        // figure.
        player.renderData = new PlayerRenderData(root);
        var figure = player.renderData.Figure;
        player.model = figure.SceneObject;
        player.animator.model = figure.Animator;
        GroundShadow.AddTo(figure, new(1.1f));
        // As a child of the bone, a held item follows the hand through the body's animations.
        player.thirdPersonHandHolder = new SceneObject("HandHolder", figure.FindBone("RightGrip")).Transform;
        player.DeathCameraController = DeathCameraController.Build(root);
    }

    /// <summary>Animations/hands.yaml moves the objects Sway and Swing.</summary>
    static void AddHands(LocalPlayer player, SceneObject view)
    {
        // Swing lies inside Sway, so both movements add up on the held item. The animations find
        // the objects by name, so renaming one would stop its movement.
        var swing = new SceneObject("Swing", new SceneObject("Sway", view.Transform).Transform).Transform;
        swing.LocalPosition = new(0.5f, -0.37f, 0.72f);
        player.firstPersonHandHolder = new SceneObject("HandHolder", swing) { Layer = RenderLayers.Hands }.Transform;
        player.firstPersonHandHolder.LocalPosition = new(0, 0.03f, 0.26f);
        player.Entity.animator.hands = view.Add<Animator>();
        player.Entity.animator.hands.Controller = Assets.Load<AnimatorController>(HandAnimationsPath);
    }
}
