using System.Net;
using System.Net.Sockets;
using System.Text;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Managers;

public class LeaveTests : GameTest
{
    public LeaveTests()
    {
        GameStart.RegisterContent();
        GameStart.RegisterScenes();
        Scenes.Load(SceneUtil.WorldScene);
        RunFrames(2);
    }

    [Theory]
    [InlineData("My world", "My world")]
    [InlineData("Größte Welt 2", "Größte Welt 2")]
    [InlineData("../../evil", "%2E.%2F..%2Fevil")]
    [InlineData("..", "%2E%2E")]
    [InlineData("a/b\\c:d", "a%2Fb%5Cc%3Ad")]
    [InlineData("con.txt", "%63on.txt")]
    [InlineData("100%", "100%25")]
    [InlineData("", "%")]
    public void The_name_of_a_world_gives_one_safe_file_name(string world, string file) => Assert.Equal(file, WorldFileName.FromWorldName(world));

    [Fact]
    public void Long_names_stay_apart()
    {
        var (first, second) = (WorldFileName.FromWorldName(new string('x', 300) + "1"), WorldFileName.FromWorldName(new string('x', 300) + "2"));
        Assert.NotEqual(first, second);
        Assert.True(first.Length < 200);
        Assert.True(Encoding.UTF8.GetByteCount(WorldFileName.FromWorldName(new string('世', 100))) < 200);
    }

    [Fact]
    public void Leaving_without_a_player_still_ends_in_the_lobby()
    {
        new SceneObject().Add<NetworkManager>();
        Begin(GameManager.QuitToMainMenu);
        RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        RunFrames();
        Assert.Equal(SettingsManager.SoundVolume, AudioManager.Instance.audioSourceSound.Volume);
    }

    [Fact]
    public void Leaving_a_world_that_still_loads_leaves_no_loading_view_behind()
    {
        var view = LoadingMenu.Build();
        view.Hide();
        SessionLobby.HostGame();
        RunUntil(() => WorldEntity.Instance is not null && view.SceneObject.ActiveInHierarchy);
        Begin(GameManager.ErrorQuitToLobby);
        RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        RunUntil(() => !view.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void A_session_lost_before_the_player_is_there_leads_to_the_lobby_with_a_message()
    {
        using var end = new CancellationTokenSource();
        var port = FindPort();
        Task.Run(() => SessionServer.Run(new ServerOptions { Port = port }, end.Token)).Forget();
        NetworkSettings.Instance.server = $"127.0.0.1:{port}";
        SessionManager.WorldOnline = true;
        try
        {
            SessionLobby.HostGame();
            RunUntil(() => WorldEntity.Instance is not null && NetworkManager.Instance is { RunnerAssigned: true });
            Assert.False(PlayerEntity.Instance.Exists());
            end.Cancel();
            RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
            RunUntil(() => GameObjectUtil.FindObject<DialogView>() is { } dialog
                && dialog.titleText.Value == LocalizationManager.GetLocalizeData().dialogTitleServerNotValidDisconnect);
            Assert.Empty(Runner.Instances);
        }
        finally
        {
            end.Cancel();
            NetworkSettings.Instance.server = "";
            SessionManager.ResetValues();
        }
    }

    [Fact]
    public void The_host_waits_for_its_players_and_the_picture_stays_in_its_folder()
    {
        NetworkManager.Instance = new SceneObject().Add<NetworkManager>();
        WorldEntity.Instance = new SceneObject().Add<WorldEntity>();
        WorldEntity.Instance.name = "../outside";
        PlayerEntity.Instance = new SceneObject().Add<PlayerEntity>();
        WorldEntity.Instance.playerEntityList.AddRange([PlayerEntity.Instance, new SceneObject().Add<PlayerEntity>()]);
        Begin(GameManager.QuitToMainMenu);
        RunUntil(() => WorldEntity.awaitPlayerSaveCount == 1);
        RunFrames(30);
        Assert.Equal(SceneUtil.WorldScene, Engine.Scene.Active.Name);
        WorldEntity.awaitPlayerSaveCount--;
        RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        RunUntil(() => Directory.Exists(Path.Combine(App.PersistentPath, "Save")));
        RunUntil(() => Directory.GetFiles(App.PersistentPath, "*.png", SearchOption.AllDirectories) is [var file]
            && file == Path.Combine(App.PersistentPath, "Save", "%2E.%2Foutside.png"));
    }

    static int FindPort()
    {
        using var socket = new UdpClient(0);
        return ((IPEndPoint)socket.Client.LocalEndPoint!).Port;
    }
}
