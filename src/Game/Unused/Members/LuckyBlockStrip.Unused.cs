namespace Tamberlyn.Game;

public sealed partial class LuckyBlockStrip
{
    /// <summary>The entry that shows the drawn reward.</summary>
    public RectTransform? ActualRewardEntry => winner is null ? null : entries.Find(entry => entry.Slot == winnerSlot)?.Frame.Rect;
}
