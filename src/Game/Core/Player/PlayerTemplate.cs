using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Builds the player's scene object and its components.</summary>
static class PlayerTemplate
{
    public const string Path = "Prefabs/Player/PlayerNoInterfacePrefab";

    public static void Register() => Template.Register(Path, Build);

    static SceneObject Build()
    {
        var root = new SceneObject("Player");
        var player = root.Add<PlayerEntity>();
        player.configData = PlayerConfigData.Load();
        player.stateData.health = player.configData.maxHealth;
        player.controller = root.Add<PlayerControllerSAP>();
        root.Add<PlayerControllerNetwork>();
        root.Add<NetworkTransform>();
        var networkObject = root.Add<NetworkObject>();
        networkObject.AllowsGuestSpawn = true;
        networkObject.IsAvatar = true;
        AddModel(player, root.Transform);
        AddCamera(player, root.Transform);
        return root;
    }

    static void AddModel(PlayerEntity player, Transform root)
    {
        if (Assets.Load<FigureModel>("Models/Figures/person")?.Build(root) is not { } figure)
            return;
        player.model = figure.SceneObject;
        player.animator.model = figure.Animator;
    }

    static void AddCamera(PlayerEntity player, Transform root)
    {
        player.headTransform = new SceneObject("Head", root).Transform;
        player.headTransform.LocalPosition = player.cameraLocalPositionStand;
        player.cameraTransform = new SceneObject("Eyes", root).Transform;
        player.cameraTransform.LocalPosition = player.cameraLocalPositionStand;
        var cameraObject = new SceneObject("Camera", player.cameraTransform);
        player.camera = cameraObject.Add<Camera>();
        player.camera.IsMain = true;
        cameraObject.Add<AudioListener>();
    }
}
