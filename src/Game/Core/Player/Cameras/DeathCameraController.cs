namespace Tamberlyn.Game;

/// <summary>Circles a player, creature or villager with the two cameras that show it on the death screen, as the victim or as the killer.</summary>
public sealed class DeathCameraController : Component
{
    /// <summary>Degrees per second.</summary>
    const float _rotationSpeed = 100;

    PortraitCamera _selfView = null!;
    PortraitCamera _killerView = null!;

    public static DeathCameraController Build(Transform body)
    {
        var controller = new SceneObject("DeathCamera", body).Add<DeathCameraController>();
        controller._selfView = PortraitCamera.Build("SelfView", controller.Transform, RenderLayers.Ghost);
        controller._killerView = PortraitCamera.Build("KillerView", controller.Transform, RenderLayers.Killer);
        return controller;
    }

    public Texture ShowSelf() => _selfView.Show();

    public Texture ShowKiller() => _killerView.Show();

    public void Hide()
    {
        _selfView.Hide();
        _killerView.Hide();
    }

    public void SetKillerCameraPosition(Vector3 position) => _killerView.Transform.LocalPosition = position;

    protected override void OnFrame() => Transform.Rotation = Angles.FromEuler(0, Time.Now * _rotationSpeed % 360, 0);
}
