/*
 * Connects multiplayer to the game's setup steps: it registers the replicated settings object,
 * puts the session hub into the world scene and adds the drive commands for entering sessions.
 * Each command reads its arguments first and returns an action that does the work when run.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

sealed class NetworkArea : GameArea
{
    public override void RegisterContent() => CustomPropertiesNetwork.Register();

    public override void BuildWorldScene()
    {
        // Both components share one scene object, which NetworkManager destroys whole if another
        // instance already exists.
        var hub = new SceneObject(nameof(NetworkManager));
        hub.Add<NetworkManager>();
        hub.Add<NetworkObject>();
    }

    public override void RegisterDriveCommands()
    {
        DriveCommands.RegisterAction("join WORLD [PASSWORD]", static line =>
        {
            // The count includes the command word: "join A" has two words and gives an empty
            // password, "join A b" has three.
            var (name, password) = (line.Word(1), line.Count > 2 ? line.Word(2) : "");
            return () => SessionLobby.JoinGame(name, password);
        });
        DriveCommands.RegisterAction("join-shared OPTIONS", static line =>
        {
            var options = WorldOptions.Parse(line.Word(1)) with { IsOnline = true };
            return () => JoinSharedWorld(options);
        });
        DriveValues.Register("master", static () => NetworkManager.Instance?.isMaster);
        NetworkDriveCommands.Register();
        VoiceDriveCommands.Register();
    }

    /// <summary>Installs an empty template under the world's name, and enters the session that its players share.</summary>
    static void JoinSharedWorld(WorldOptions options)
    {
        // An existing world of this name is kept, so joining it again adds no duplicate.
        if (WorldEntity.GetWorldByName(options.Name) is null)
            GameDataBase.Instance.worldsItemDataList.Add(new WorldProductData { packName = options.Name, worldSaveSO = new WorldSaveSO() });
        options.Apply();
        SessionManager.BasedOnSnapshot = options.Name;
        SessionManager.IsSharedTemplate = SessionManager.EnableGlobalSaves = true;
        SavedWorlds.Host(texturePack: null);
    }
}
