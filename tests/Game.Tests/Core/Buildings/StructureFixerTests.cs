/*
 * Runs the fixers of StructureFixer one after the other on a single small structure. The added
 * halves of doors and beds are compared with a second structure, and then the converted states are
 * checked.
 */
namespace Tamberlyn.Game.Tests.Core.Buildings;

public class StructureFixerTests : GameTest
{
    static readonly Vector3Int size = new(3, 2, 3);

    [Fact]
    public void Missing_halves_are_added_inside_the_box_and_old_beds_and_air_are_converted()
    {
        BlockDataBase.Initialize();
        (Vector3Int, string, byte)[] firstHalves = [(new(0, 0, 0), "door", 1), (new(1, 0, 2), "bedRed", 3), (new(2, 0, 0), "bedBlue", 0)];
        // The blue bed's other half would lie at z = -1, outside the box, so none is expected for
        // it.
        var structure = TestStructures.Create(size, firstHalves);
        StructureFixer.FixDoors(structure);
        StructureFixer.FixBeds(structure);
        var expected = TestStructures.Create(size, [.. firstHalves, (new(0, 1, 0), "door", 5), (new(2, 0, 2), "bedRed", 5)]);
        Assert.Equal(expected.dataV2, structure.dataV2);
        Assert.Equal(expected.rotation, structure.rotation);

        StructureFixer.FixBedsNew(structure);
        StructureFixer.FixAir(structure);
        Assert.Equal([1, 5, 5, 6, 3], structure.rotation.Where((_, index) => structure.dataV2[index] != BlockDataBase.EmptyID).Select(static state => (int)state));
    }
}
