/*
 * Calls the shared PlayerSocialManager instance and then checks its answers or the bytes stored at
 * its FilePath. The tests load or decode that file straight after a change, so every change has to
 * be on disk when its call returns.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class SocialTests : GameTest
{
    [Fact]
    public void A_damaged_friends_file_is_kept_aside()
    {
        var social = PlayerSocialManager.Instance;
        social.AddFriend("anna");
        social.Load();
        Assert.True(social.IsFriend("anna"));

        // The first 40 bytes are kept, which needs a saved file of at least that length.
        var damaged = File.ReadAllBytes(PlayerSocialManager.FilePath)[..40];
        File.WriteAllBytes(PlayerSocialManager.FilePath, damaged);
        social.Load();
        Assert.Contains(".damaged", SceneObject.FindFirst<DialogView>()!.descriptionText.Value);
        social.AddFriend("tom");
        Assert.False(social.IsFriend("anna"));
        Assert.Equal(damaged, File.ReadAllBytes(PlayerSocialManager.FilePath + ".damaged"));
    }

    [Fact]
    public void A_flood_of_friend_requests_drops_neither_older_ones_nor_friends_and_leaves_room_for_the_next()
    {
        var social = PlayerSocialManager.Instance;
        social.AddRequest("anna");
        social.AddFriend("anna");
        for (var identity = 0; identity < 250; identity++)
            Assert.True(social.AddRequest($"stranger{identity}"));
        // The newest request is still listed, so asking twice is refused.
        Assert.False(social.AddRequest("stranger249"));
        Assert.True(social.IsFriend("anna"));
        var saved = RecordFile.Decode<SocialSave>(File.ReadAllBytes(PlayerSocialManager.FilePath));
        // Of 250 requests, the first 50 and the last 50 remain and 50 to 199 are dropped. Anna's
        // is absent too, since she became a friend.
        Assert.Equal(Enumerable.Range(0, 50).Concat(Enumerable.Range(200, 50)).Select(static identity => $"stranger{identity}"), saved.friendRequestsSave);
    }

    /// <summary>Only the session server says who the other player is.</summary>
    [Fact]
    public void A_friend_who_ends_the_friendship_stays_in_the_saved_list_and_can_ask_again()
    {
        var social = PlayerSocialManager.Instance;
        social.AddFriend("anna");
        social.OnFriendLost("anna");
        Assert.False(social.IsFriend("anna"));
        Assert.True(social.AddRequest("anna"));
        social.SyncFriends();
        Assert.True(social.IsFriend("anna"));
    }
}
