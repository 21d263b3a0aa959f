namespace Tamberlyn.Game.Tests;

/// <summary>
/// The local player of a test without a session. It has an interface but no cameras, so its frames don't run: the test calls what it needs.
/// <see cref="RealGameTest"/> has the complete player.
/// </summary>
static class TestPlayer
{
    public static PlayerEntity Create(Vector3 position = default)
    {
        var player = new SceneObject("Player").Add<PlayerEntity>();
        (player.Enabled, player.configData, player.Transform.Position) = (false, PlayerConfigData.Load(), position);
        PlayerEntity.Instance = player;
        var local = player.Local!;
        local.playerInterface = PlayerInterface.Build(local.QuickBar, touchControls: false, static () => { }, static () => { }, static () => { });
        local.playerInterface.Enabled = false;
        return player;
    }
}
