/*
 * Checks two steps against misleading nicknames: Clean changes the name itself, and GetSkeleton
 * gives a form in which names that look alike are equal.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public sealed class NicknameRulesTests
{
    /// <summary>
    /// Invisible characters, spaces and signs go, and so does a letter of another script that looks
    /// Latin. Mathematical letters become plain ones, while accents and Japanese characters stay.
    /// </summary>
    [Theory]
    [InlineData("Anna\u200B", "Anna")]
    [InlineData("\u202Eann\u3164A\uFFFC", "annA")]
    [InlineData("An na:\n", "Anna")]
    [InlineData("\uA4D4om", "om")]
    [InlineData("\U0001D4D0\U0001D4F7\U0001D4F7\U0001D4EA", "Anna")]
    [InlineData("Zoë木村", "Zoë木村")]
    public void What_nobody_can_see_or_tell_from_Latin_letters_is_removed(string nick, string cleaned) => Assert.Equal(cleaned, NicknameRules.Clean(nick));

    /// <summary>
    /// Covers case, lookalikes from other alphabets, wide letters, digits, hyphens and invisible
    /// signs. The last two cases guard against going too far: similar but different names must stay
    /// apart.
    /// </summary>
    [Theory]
    [InlineData("Anna", "anna", true)]
    [InlineData("Anna", "\u0410nn\u0430", true)]
    [InlineData("Anna", "Ａnna", true)]
    [InlineData("Hans", "\u0397ans", true)]
    [InlineData("Emma", "Emma\U0001D159", true)]
    [InlineData("Bill", "B1ll", true)]
    [InlineData("Anna-Lena", "Anna\u2010Lena", true)]
    [InlineData("\u0110at", "\u00D0at", true)]
    [InlineData("Tom3", "Tom\u0663", true)]
    [InlineData("Малыш", "Мал\u044C\u0131ш", true)]
    [InlineData("ヘンリー", "\u3078ンリー", true)]
    [InlineData("แอน", "\u0E40\u0E40อน", true)]
    [InlineData("كريم", "\u06A9ر\u06CCم", true)]
    [InlineData("Anna", "Anne", false)]
    [InlineData("木村", "木林", false)]
    public void Nicknames_are_compared_as_they_look(string nick, string other, bool areAlike) => Assert.Equal(areAlike, NicknameRules.GetSkeleton(nick) == NicknameRules.GetSkeleton(other));
}
