namespace Tamberlyn.World.Tests.Chunks;

public class BlockOcclusionTests : BuiltWorldTest
{
    const int Wall = 20, Height = Ground + 8;
    static readonly Vector3 target = new(30, Ground + 4, 20);

    public BlockOcclusionTests() => Fill(Wall, Ground + 1, 4, Wall, Height, 36, Stone);

    [Theory]
    [InlineData(10, 4, 20, 1, true)]
    [InlineData(10, 8, 20, 1, true)]
    [InlineData(10, 8, 20, 6, false)] // its top shows above the wall
    [InlineData(10, 20, 20, 1, false)] // looks over it
    [InlineData(25, 4, 20, 1, false)] // on the same side
    [InlineData(Wall, 4, 20, 1, false)] // inside it, where the wall has no faces
    public void A_wall_hides_what_is_completely_behind_it(float x, float height, float z, float radius, bool isHidden) =>
        Assert.Equal(isHidden, BlockOcclusion.IsHidden(new(x, Ground + height, z), target, radius));

    [Theory]
    [InlineData("air", 0)]
    [InlineData("glassWhite", 0)]
    [InlineData("stone", 8)] // a half block
    public void Nothing_is_hidden_behind_a_hole_in_the_wall(string name, int state)
    {
        Put(Wall, Ground + 4, 20, ((BlockData)typeof(BlockDataBase).GetField(name)!.GetValue(BlockDataBase.Instance)!).id, state);
        Assert.False(BlockOcclusion.IsHidden(new(10, Ground + 4, 20), target, 1));
    }
}
