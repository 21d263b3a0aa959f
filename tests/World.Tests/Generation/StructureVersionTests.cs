/*
 * Checks that a structure with several replaced versions resolves to the one that a world of a
 * given version began with.
 */
namespace Tamberlyn.World.Tests.Generation;

public class StructureVersionTests
{
    [Fact]
    public void Each_world_keeps_the_structure_of_its_version_however_often_that_changes()
    {
        var barn = NamedContent<StructureData>.Get("testBarn");
        var (first, second) = (new StructureData { replacedBy = barn.Name, replacedIn = 1 }, new StructureData { replacedBy = barn.Name, replacedIn = 3 });
        foreach (var order in (StructureData[][])[[first, second, barn], [barn, second, first]])
        {
            StructureLibrary.LinkVersions(order);
            // Versions below 1 get first, 1 and 2 get second, and from 3 on barn applies. Linking
            // in both orders must give the same chain.
            Assert.Equal([first, second, second, barn], Enumerable.Range(0, 4).Select(barn.ForVersion));
        }
    }
}
