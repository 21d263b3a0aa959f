/*
 * Checks translations in two ways. TranslationCheck compares single YAML texts with an English
 * one, and real game processes under Turkish, German and Arabic locales play together, then each
 * save and load a world of their own. The second test shows that numbers and names written under
 * one culture can be read under another and by the same one later.
 */
namespace Tamberlyn.Game.Tests.Managers;

public sealed class TranslationTests : MultiplayerTest
{
    /// <summary>
    /// Placeholders may change their order, as in the first row, but none may be missing, nor may
    /// tags, and a stray brace counts as a difference. An unknown key is an error, while a key
    /// without a text is only a warning.
    /// </summary>
    [Theory]
    [InlineData("hello: \"<b>{1}</b>, {0}\"", null, false)]
    [InlineData("hello: \"<b>{0}</b>\"", "placeholders and tags", false)]
    [InlineData("hello: \"{0} {1}\"", "placeholders and tags", false)]
    [InlineData("hello: \"{0} <b>{1}</b> {\"", "placeholders and tags", false)]
    [InlineData("{hello: \"{0} <b>{1}</b>\", helo: x}", "unknown key 'helo'", false)]
    [InlineData("hello:", "missing keys: hello", true)]
    public void The_check_compares_a_translation_with_English(string yaml, string? expected, bool isWarning)
    {
        var english = new Dictionary<string, string> { ["hello"] = "{0} greets <b>{1}</b>" };
        var findings = TranslationCheck.Compare(DataNode.Parse(new StringReader(yaml), "test"), english, areKeysFields: true).ToArray();
        Assert.Equal(expected is null ? 0 : 1, findings.Length);
        // Without an expected reason the list is empty and this check does not run, so the null is
        // never used.
        Assert.All(findings, finding => Assert.True(finding.Problem.Reason.Contains(expected!) && finding.IsWarning == isWarning, finding.ToString()));
    }

    /// <summary>Turkish has its own rules for the letter i, German a decimal comma, and Arabic its own minus sign and calendar.</summary>
    [Fact]
    public void Worlds_are_saved_loaded_and_joined_under_other_cultures()
    {
        // A process takes the locale it is started with, so this is set anew before each start.
        Locale = "tr_TR.UTF-8";
        var host = Host();
        Locale = "de_DE.UTF-8";
        var german = Join("german");
        Locale = "ar_SA.UTF-8";
        GameProcess[] players = [host, german, Join("arabic")];
        // Makes sure the processes really run in three languages; otherwise the rest would prove
        // nothing.
        Assert.Equal(["tr", "de", "ar"], players.Select(static player => player.Read("language")));
        // The index completes the x coordinate: players 0, 1 and 2 place their blocks at 120, 121
        // and 122, and each then waits to see all three.
        foreach (var (i, player) in players.Index())
            player.Drive($"teleport 12{i} 66 120\nset-block 12{i} 66 122 blockIron");
        foreach (var player in players)
            player.Drive("wait-for block 120 66 122 = blockIron\nwait-for block 121 66 122 = blockIron\nwait-for block 122 66 122 = blockIron");
        // In reverse order the host leaves last, so the guests leave by themselves and not because
        // their session ended.
        foreach (var player in players.Reverse())
            player.Drive("leave\nwait-for scene LobbyScene");
        foreach (var player in players)
            player.Drive("""
                click object Play
                click object NewWorld
                click object Start
                wait-for loaded = true
                set-block ~ ~3 ~ blockIron
                leave
                click object Continue
                wait-for loaded = true
                expect block ~ ~3 ~ = blockIron
                """);
    }
}
