namespace Tamberlyn.Game.Tests.Core.Buildings;

public class TemplateCellTests : GameTest
{
    public TemplateCellTests() => BlockDataBase.Initialize();

    [Theory]
    [InlineData("door", 1, 1, 2, "0")] // Both halves as a player draws them.
    [InlineData("door", 1, 5, 4, "0 2")] // A door on each of two storeys.
    [InlineData("bedRed", 4, 0, 1, "0")] // The second half of a bed whose first half is missing.
    public void Each_door_and_bed_of_a_template_counts_once(string block, byte state, byte nextState, int height, string expected)
    {
        var blocks = Enumerable.Range(0, height).Select(y => (new Vector3Int(0, y, 0), block, y % 2 == 0 ? state : nextState));
        Assert.Equal(expected, string.Join(' ', TemplateCell.GetAll(TestStructures.Create(new(1, height, 1), [.. blocks])).Select(static cell => cell.Offset.Y)));
    }
}
