/*
 * Checks which collision boxes a block and its state produce. For each row of Shapes a block is
 * put into the built world, its boxes are collected, and Show prints them relative to the block's
 * position for comparison as text. A second test asks for boxes where no chunk exists.
 */
namespace Tamberlyn.World.Tests.Physics;

public class ColliderTableTests : BuiltWorldTest
{
    static BlockDataBase Blocks => BlockDataBase.Instance;

    /// <summary>
    /// Boxes are given as centre and full size, with blocks centred on whole coordinates. Stone in
    /// state 8 has centre -0.25 and height 0.5, so it reaches from -0.5 to 0. The names are looked
    /// up as fields by reflection, so renaming a field breaks its rows only at run time.
    /// </summary>
    public static TheoryData<string, int, string> Shapes => new()
    {
        { "stone", 0, "(0 0 0, 1 1 1)" },
        { "stone", 8, "(0 -0.25 0, 1 0.5 1)" },
        { "stone", 12, "(0 0.25 0, 1 0.5 1)" },
        { "door", 1, "(-0.45 0 0, 0.1 1 1)" },
        { "door", 8, "(-0.45 0 0, 0.1 1 1)" },
        { "hatch", 0, "(0 -0.45 0, 1 0.1 1)" },
        { "hatch", 4, "(0 0.45 0, 1 0.1 1)" },
        { "hatch", 12, "(0 0 -0.45, 1 1 0.1)" },
        { "gateWood", 8, "(-0.45 0 -0.25, 0.1 1 0.5) (0.45 0 -0.25, 0.1 1 0.5)" },
        { "water", 0, "" },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void Block_and_state_determine_the_collider_boxes(string name, int state, string expected)
    {
        var block = (BlockData)typeof(BlockDataBase).GetField(name)!.GetValue(Blocks)!;
        Put(10, 80, 20, block.id, state);
        var boxes = new List<BoxShapeStruct>();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(boxes, new Vector3Int(10, 80, 20), isCalcPassable: false);

        Assert.Equal(expected, string.Join(" ", boxes.Select(box => $"({Show(box.posCenter - new Vector3(10, 80, 20))}, {Show(box.fullSize)})")));
        // Centre and corner describe the same box and have to agree.
        Assert.All(boxes, box => Assert.True(Vector3.Distance(box.posCenter, box.posCorner + box.fullSize / 2) < 1e-4f));
    }

    [Fact]
    public void Missing_chunks_are_solid()
    {
        var boxes = new List<BoxShapeStruct>();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(boxes, new Vector3Int(200, 80, 200), isCalcPassable: false);
        PhysicSap.CalcCollision.GetBoxShape(boxes, -1, 80, 3, isCalcPassable: false, 7);
        // Both calls add to the same list, one box each.
        Assert.Equal(2, boxes.Count);
    }

    /// <summary>
    /// The space in the pattern spares values such as -0.25.
    /// </summary>
    static string Show(Vector3 v) => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{v.X:0.##} {v.Y:0.##} {v.Z:0.##}").Replace("-0 ", "0 ");
}
