namespace Tamberlyn.Game;

/// <summary>The name tag and the speech bubble, which only other players see.</summary>
public sealed partial class PlayerEntity
{
    const int MaxBubbleLength = 120;

    /// <summary>The parent of both labels. It rises with the model of a rider.</summary>
    public Transform labelRoot = null!;
    public PlayerNick playerNick = null!;
    public PlayerMessage messageBubble = null!;

    /// <summary>Whether name tags are shown at all. Read from the local player, so that it also applies to those who join later.</summary>
    bool isAutoCheckVisibility = true;

    /// <summary>False while name tags and the health bars of creatures are switched off.</summary>
    public static bool AreLabelsShown => Instance is { isAutoCheckVisibility: true };

    /// <summary>Switches all name tags off or on again. Called on the local player.</summary>
    public void SetVisibilityNickLabel() => isAutoCheckVisibility = !isAutoCheckVisibility;

    /// <summary>Shows a public chat message over this player, unless it is the local one or hidden.</summary>
    public void ShowDialogBubble(string message)
    {
        if (!IsMine && (isModelTurnedOn || shiftedForm is not null))
            messageBubble.ShowMessage((message.Length > MaxBubbleLength ? Session.NetworkString.Truncate(message, MaxBubbleLength) + "…" : message).ReplaceLineEndings(" "));
    }

    void UpdateNickLabel(bool isModelShown)
    {
        var isShown = isModelShown && !IsMine && !isNetDied && AreLabelsShown;
        playerNick.SceneObject.SetActive(isShown);
        var offset = Mount?.creature.CreatureData is { } mount ? mount.SeatPosition + mount.riderOffset : default;
        if (labelRoot.LocalPosition != offset)
            labelRoot.LocalPosition = offset;
        if (isShown)
            playerNick.Set(this);
    }
}
