/*
 * Checks the numeric ids of game content. The first test feeds small YAML texts to ContentIds.Read
 * and compares the errors it reports; the second holds the block, item, creature and villager
 * databases against ReleasedIds.yaml. The constructor registers the content before each test, and
 * the lookups also need the two Initialize calls.
 */
namespace Tamberlyn.Game.Tests.Managers.Database;

public class ContentIdTests : GameTest
{
    public ContentIdTests() => GameStart.RegisterContent();

    [Theory]
    [InlineData("a: {id: 3}\nb: {id: 4}", "")]
    [InlineData("a: {id: [3, 5]}\nb: {id: none}", "")]
    [InlineData("a: {id: 3}\nb: {}", "data:2: b has no id; add 'id: 4'")]
    [InlineData("a: {id: 5}\nb: {}", "data:2: b has no id; all from 0 to 5 are in use")]
    [InlineData("a: {id: 3}\nb: {id: 3}", "data:2: b and a have the same id, 3")]
    [InlineData("a: {id: 6}", "data:1: the id of a is 6, not 0 to 5")]
    public void Every_entry_needs_an_id_of_its_own(string data, string expected)
    {
        var errors = new List<string>();
        // Errors arrive through the callback instead of an exception, so reading could go on after
        // one; joined with "; ", an empty text means that none came.
        ContentIds.Read([.. DataNode.Parse(new StringReader(data), "data").Entries], 0, 5, (_, error) => errors.Add(error.Message));
        Assert.Equal(expected, string.Join("; ", errors));
    }

    [Fact]
    public void Released_ids_never_change()
    {
        BlockDataBase.Initialize();
        ItemDataBase.Initialize();
        var released = DataNode.Load(Path.Combine(AppContext.BaseDirectory, "Managers/Database/ReleasedIds.yaml"));
        Check("blocks", static id => BlockDataBase.Get(id)?.Name);
        Check("items", static id => ItemDataBase.Get(id)?.Name);
        Check("creatures", static id => CreatureDataBase.Get(id)?.Name);
        Check("villagers", static id => CharacterDataBase.Get(id)?.Name);

        // Compares pairs of id and name in file order. An id that no longer leads to an entry
        // yields null instead of a name and so fails the comparison, just as a renamed entry does.
        void Check(string kind, Func<int, string?> getName) =>
            Assert.Equal(released[kind]!.Entries.Select(static entry => (entry.Key, entry.Value.Text)), released[kind]!.Entries.Select(entry => (entry.Key, getName(int.Parse(entry.Key))!)));
    }
}
