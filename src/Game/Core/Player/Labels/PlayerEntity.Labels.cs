namespace Tamberlyn.Game;

/// <summary>When the labels over a player are shown.</summary>
public sealed partial class PlayerEntity
{
    public PlayerLabels labels = null!;

    /// <summary>Whether name tags are shown at all. Read from the local player, so that it also applies to those who join later.</summary>
    bool isAutoCheckVisibility = true;

    public PlayerNick playerNick => labels.Nick;
    public PlayerMessage messageBubble => labels.Bubble;

    /// <summary>False while name tags and the health bars of creatures are switched off.</summary>
    public static bool AreLabelsShown => Instance is { isAutoCheckVisibility: true };

    /// <summary>Switches all name tags off or on again. Called on the local player.</summary>
    public void SetVisibilityNickLabel() => isAutoCheckVisibility = !isAutoCheckVisibility;

    /// <summary>Shows a public chat message over this player, unless it is the local one or hidden.</summary>
    public void ShowDialogBubble(string message)
    {
        if (!IsMine && (isModelTurnedOn || shiftedForm is not null))
            labels.ShowMessage(message);
    }

    void UpdateNickLabel(bool isModelShown) =>
        labels.Update(this, isModelShown && !IsMine && !isNetDied && AreLabelsShown, Mount?.creature.CreatureData is { } mount ? mount.SeatPosition + mount.riderOffset : default);
}
