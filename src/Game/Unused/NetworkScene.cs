using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Displays connection status. It opens no connection itself: the connecting code calls the method for each step it reaches.</summary>
public sealed partial class NetworkScene : NetworkBehaviour
{
    public string nickName = "";

    /// <summary>Starts each connection step automatically after the previous one.</summary>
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

    /// <summary>Unlike the other steps, keeps the room list.</summary>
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
