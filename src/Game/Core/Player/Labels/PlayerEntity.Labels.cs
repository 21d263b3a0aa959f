namespace Tamberlyn.Game;

/// <summary>When the labels over a player are shown.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>How much lower than a standing player's the labels of one in bed are, in blocks.</summary>
    const float LyingLabelDrop = 0.9f;

    public PlayerLabels labels = null!;

    /// <summary>Whether name tags are shown at all. Read from the local player, so that it also applies to those who join later.</summary>
    bool isAutoCheckVisibility = true;

    public PlayerNick playerNick => labels.Nick;
    public PlayerMessage messageBubble => labels.Bubble;

    /// <summary>False while name tags and the health bars of creatures are switched off, and behind the text of the death screen.</summary>
    public static bool AreLabelsShown => Instance is { isAutoCheckVisibility: true, isNetDied: false };

    /// <summary>Switches all name tags off or on again. Called on the local player.</summary>
    public void SetVisibilityNickLabel() => isAutoCheckVisibility = !isAutoCheckVisibility;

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
        labels.Update(this, isModelShown && !IsMine && !isNetDied && AreLabelsShown, offset);
    }
}
