namespace Tamberlyn.Game;

public sealed partial class ItemDataBase
{
    /// <summary>Content tool: makes every item that has no drop drop itself.</summary>
    public void FillEmptyDrop()
    {
        Init();
        foreach (var item in dataBase)
            if (item is { drop: null })
                item.drop = item;
    }
}
