/*
 * Pins down how WorldFileName.FromWorldName turns world names into file names, by escaping with %
 * and two hex digits and by shortening.
 */
using System.Text;

namespace Tamberlyn.Game.Tests.Core.World;

public class WorldFileNameTests
{
    /// <summary>
    /// Of leading dots only the first is escaped unless the name is nothing but dots.
    /// </summary>
    [Theory]
    [InlineData("My world", "My world")]
    [InlineData("Größte Welt 2", "Größte Welt 2")]
    [InlineData("../../evil", "%2E.%2F..%2Fevil")]
    [InlineData("..", "%2E%2E")]
    [InlineData("a/b\\c:d", "a%2Fb%5Cc%3Ad")]
    [InlineData("con.txt", "%63on.txt")]
    [InlineData("100%", "100%25")]
    [InlineData("", "%")]
    public void A_world_name_is_escaped_to_a_safe_file_name(string world, string file) => Assert.Equal(file, WorldFileName.FromWorldName(world));

    [Fact]
    public void Long_names_are_shortened_but_stay_distinct()
    {
        // The names differ only in their last character, behind any cut.
        var (first, second) = (WorldFileName.FromWorldName(new string('x', 300) + "1"), WorldFileName.FromWorldName(new string('x', 300) + "2"));
        Assert.NotEqual(first, second);
        Assert.True(first.Length < 200);
        // This character takes three bytes in UTF-8, so the limit has to hold for bytes and not
        // just for characters.
        Assert.True(Encoding.UTF8.GetByteCount(WorldFileName.FromWorldName(new string('世', 100))) < 200);
    }
}
