namespace Tamberlyn.Game;

/// <summary>When the labels over a player are shown.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>How much lower than a standing player's the labels of one in bed are, in blocks.</summary>
    const float LyingLabelDrop = 0.9f;

    public PlayerLabels labels = null!;

    public PlayerNick playerNick => labels.Nick;
    public PlayerMessage messageBubble => labels.Bubble;

    /// <summary>Shows a public chat message over this player, unless it is the local one or hidden.</summary>
    public void ShowDialogBubble(string message)
    {
        if (!IsMine && (isModelTurnedOn || shiftedForm is not null))
            labels.ShowMessage(message);
    }

    void UpdateNickLabel(bool isModelShown)
    {
        var offset = Mount?.creature.CreatureData is { } mount ? mount.SeatPosition + mount.riderOffset
            : animator.GetModelBool(ModelBool.IsSleeping) ? new(0, -LyingLabelDrop, 0) : default;
        labels.Update(this, isModelShown && !IsMine && !isNetDied && LocalPlayer.AreLabelsShown, offset);
    }
}
