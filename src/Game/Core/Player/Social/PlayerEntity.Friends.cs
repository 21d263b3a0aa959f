/*
 * Carries friendship changes between two players' machines. Each RPC_ method is called on the
 * target's player object, and its OnRPC_ handler runs for the player with input authority there,
 * updating the local PlayerSocialManager. A chat line appears only if that manager reports a
 * change. The test request instead makes the receiver send back its queued removals and
 * acceptances through FriendTest.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Friendship calls. Each is made on the receiver's player object, and is ignored unless it carries its sender's own user id.</summary>
public sealed partial class PlayerEntity
{
    [RemoteCall(To.InputAuthority, From = From.Anyone, Rate = Rate.Rare)]
    internal partial void RPC_ReceiveFriendRequest(string guid);

    [RemoteCall(To.InputAuthority, From = From.Anyone, Rate = Rate.Rare)]
    internal partial void RPC_AddFriend(string guid);

    [RemoteCall(To.InputAuthority, From = From.Anyone, Rate = Rate.Rare)]
    internal partial void RPC_RemoveFriend(string guid);

    /// <summary>Asks for the changes that concern the sender.</summary>
    [RemoteCall(To.InputAuthority, From = From.Anyone, Rate = Rate.Rare)]
    internal partial void RPC_SendFriendTestRequest();

    void OnRPC_ReceiveFriendRequest(string guid, CallInfo call)
    {
        // A missing manager yields null, which is also != true, so it ends here like a known or
        // blocked sender.
        if (!NetworkManager.AllowsEffect(call) || GetSocialManagerFor(guid, call)?.AddRequest(guid) != true)
            return;
        var texts = LocalizationManager.GetLocalizeData();
        NetworkManager.ShowChatLine(string.Format(texts.friendAsks, ForeignText.Isolate(GetPlayerByRef(call.Sender)!.Nickname), Keys.Instance.Describe(Keys.Instance.friends, texts.friends)));
    }

    void OnRPC_AddFriend(string guid, CallInfo call)
    {
        // False unless the local user has asked this guid, so an unsolicited acceptance adds
        // nobody.
        if (GetSocialManagerFor(guid, call)?.OnRequestAccepted(guid) == true)
            NetworkManager.ShowChatLine(string.Format(LocalizationManager.GetLocalizeData().friendAdded, ForeignText.Isolate(GetPlayerByRef(call.Sender)!.Nickname)));
    }

    void OnRPC_RemoveFriend(string guid, CallInfo call) => GetSocialManagerFor(guid, call)?.OnFriendLost(guid);

    void OnRPC_SendFriendTestRequest(CallInfo call)
    {
        if (GetPlayerByRef(call.Sender) is { } sender)
            PlayerSocialManager.Existing?.FriendTest(sender);
    }

    /// <summary>
    /// An empty guid is refused even if the sender's Guid is empty too.
    /// </summary>
    static PlayerSocialManager? GetSocialManagerFor(string guid, CallInfo call) =>
        guid.Length > 0 && GetPlayerByRef(call.Sender)?.Guid == guid ? PlayerSocialManager.Existing : null;
}
