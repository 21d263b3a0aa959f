namespace Tamberlyn.Game.Tests.Core.Player;

public class PlayerSaveTests : GameTest
{
    [Fact]
    public void Players_keep_their_id_and_name()
    {
        var (id, name) = (PlayerSaveUtil.GetPlayerId(), PlayerSaveUtil.GetPlayerNick());
        PlayerPrefs.Close();
        Assert.Equal((id, name), (PlayerSaveUtil.GetPlayerId(), PlayerSaveUtil.GetPlayerNick()));
        PlayerSaveUtil.SetPlayerNick("Tam the Great");
        Logged(static () => PlayerSaveUtil.SetPlayerNick("  "));
        Assert.Equal(("TamtheGreat", "TamtheGreat"), (PlayerSaveUtil.GetPlayerNick(), SessionManager.Nickname));
    }
}
