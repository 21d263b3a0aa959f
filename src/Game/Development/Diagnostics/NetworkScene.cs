using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Shows how far a connection has come. It opens none itself: whoever does calls the step that was reached.</summary>
public sealed partial class NetworkScene : NetworkBehaviour
{
    /// <summary>The name that the player appears with.</summary>
    public string nickName = "";

    /// <summary>Each step leads to the next by itself.</summary>
    public bool autoConnect;

    public Transform roomListTransform = null!;
    public Text statusText = null!;
    public Text roomText = null!;

    public void Initialize()
    {
        SessionManager.LogSettings();
        SessionManager.Auth();
        ShowStatus("Initialize");
        ClearRooms();
    }

    public void Connect() => Begin("Connect...");

    public void Disconnect() => Begin("Disconnect...");

    public void JoinLobby() => Begin("Join Lobby...");

    public void LeaveLobby() => Begin("Leave Lobby...");

    public void OnConnected() => Begin("Connected");

    public void OnConnectedToMaster()
    {
        Begin("Connected To Master");
        SessionManager.Nickname = nickName;
        if (autoConnect)
            JoinLobby();
    }

    /// <summary>The list of rooms stays.</summary>
    public void OnJoinedLobby()
    {
        ShowStatus("Joined Lobby");
        roomText.Value = "";
    }

    public void OnLeftLobby() => Begin("Left Lobby");

    protected override void OnStart()
    {
        Begin("Offline");
        if (!autoConnect)
            return;
        Initialize();
        Connect();
    }

    void Begin(string status)
    {
        ShowStatus(status);
        roomText.Value = "";
        ClearRooms();
    }

    void ShowStatus(string status) => statusText.Value = $"Current Status: {status}";

    void ClearRooms() => TransformUtil.DeleteAllChild(roomListTransform);
}
