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

        var damaged = File.ReadAllBytes(PlayerSocialManager.FilePath)[..40];
        File.WriteAllBytes(PlayerSocialManager.FilePath, damaged);
        social.Load();
        Assert.Contains(".damaged", SceneObject.FindFirst<DialogView>()!.descriptionText.Value);
        social.AddFriend("tom");
        Assert.False(social.IsFriend("anna"));
        Assert.Equal(damaged, File.ReadAllBytes(PlayerSocialManager.FilePath + ".damaged"));
    }

    [Fact]
    public void A_flood_of_friend_requests_drops_the_oldest_ones_and_no_friend()
    {
        var social = PlayerSocialManager.Instance;
        social.AddRequest("anna");
        social.AddFriend("anna");
        for (var identity = 0; identity < 250; identity++)
            Assert.True(social.AddRequest($"stranger{identity}"));
        Assert.False(social.AddRequest("stranger249"));
        Assert.True(social.IsFriend("anna"));
        var saved = RecordFile.Decode<SocialSave>(File.ReadAllBytes(PlayerSocialManager.FilePath));
        Assert.Equal(Enumerable.Range(150, 100).Select(static identity => $"stranger{identity}"), saved.friendRequestsSave);
    }
}
