namespace Tamberlyn.Game;

/// <summary>Reads what the definitions of creatures and villagers have in common.</summary>
static class AgentContent
{
    /// <summary>Reads entries such as "claw: [1, 2, 0.5]": min and max count, and optionally the probability.</summary>
    public static DropData[] ReadDrops(DataNode drops) => [.. drops.Entries.Select(static entry => ReadDrop(entry.Key, entry.Value))];

    static DropData ReadDrop(string name, DataNode node)
    {
        if (node.Items.ToArray() is not [var min, var max, .. { Length: <= 1 } rest])
            throw node.Error("expected [min, max] or [min, max, probability]");
        var drop = new DropData
        {
            baseData = DefinitionLibrary.Instance.Find<BaseData>(name, node),
            dropRange = new(min.Int(), max.Int()),
            dropProbability = rest is [var probability] ? probability.Float() : 1,
        };
        return drop.dropRange.X >= 1 && drop.dropRange.Y >= drop.dropRange.X && drop.dropProbability is >= 0 and <= 1
            ? drop
            : throw node.Error("a drop needs 1 <= min <= max and a probability from 0 to 1");
    }
}
