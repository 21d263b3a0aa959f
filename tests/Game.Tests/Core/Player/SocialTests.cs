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
}
