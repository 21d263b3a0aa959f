/*
 * Builds the social windows and the script editor for the HUD, and opens them on request. AddChat
 * assigns the windows, so the two Show methods work only after it has run. It binds a button to
 * publicMessageView, which must therefore be set earlier.
 */
namespace Tamberlyn.Game;

/// <summary>The HUD's chat button, the social windows and the command block editor.</summary>
public sealed partial class PlayerInterface
{
    public PublicMessageView publicMessageView = null!;
    public FriendsMenu friendsMenu = null!;
    public PlayerMenuView playerMenuView = null!;
    public CommandBlockEditView commandBlockEditView = null!;

    public void ShowPlayerMenu(PlayerEntity other)
    {
        // The player is set before the window shows, so it doesn't open with the previous one.
        playerMenuView.SetPlayer(PlayerSummary.Of(other));
        ShowView(playerMenuView);
    }

    public void ShowCommandBlockEditor(string script, Action<string> onAccept)
    {
        ShowView(commandBlockEditView);
        commandBlockEditView.Show(script, onAccept);
    }

    partial void AddChat(PlayerEntity player)
    {
        var keys = Keys.Instance;
        friendsMenu = AddWindow(FriendsMenu.Build(windows, PlayerSummary.GetPresent), closeKey: keys.friends);
        playerMenuView = AddWindow(PlayerMenuView.Build(windows));
        commandBlockEditView = AddWindow(CommandBlockEditView.Build(windows));
        AddButton(HudButtonId.Chat, "hudChat", static texts => texts.chat, keys.chat, publicMessageView.OnClickChatButton);
        if (WorldEntity.Instance is { online: true })
            AttentionMark.AddTo(AddButton(HudButtonId.Friends, "hudFriends", static texts => texts.friends, keys.friends, () => ShowView(friendsMenu)).SceneObject, HasFriendRequest);
    }

    /// <summary>Whether a player in this world waits for an answer to a friend request.</summary>
    static bool HasFriendRequest()
    {
        // The first match ends the search. The local player is skipped, and a blocked candidate
        // doesn't count: if the only candidate is blocked, the result is false.
        var social = PlayerSocialManager.Instance;
        var players = PlayerEntity.All;
        for (var i = 0; i < players.Count; i++)
            if (!players[i].IsMine && social.IsCandidate(players[i]) && !social.IsBlocked(players[i]))
                return true;
        return false;
    }
}
