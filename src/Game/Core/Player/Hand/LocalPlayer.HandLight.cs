namespace Tamberlyn.Game;

/// <summary>Whether what is in hand gives light.</summary>
public sealed partial class LocalPlayer
{
    bool IsLightBlockInHands(out int blockId)
    {
        var block = playerInterface.quickbarView.OrNull()?.GetActiveEntry()?.slot?.baseData as BlockData;
        blockId = block?.id ?? 0;
        return block is { light: not 0 };
    }
}
