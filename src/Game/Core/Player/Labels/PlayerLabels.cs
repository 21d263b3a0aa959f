namespace Tamberlyn.Game;

/// <summary>The name tag and the speech bubble over a player, which only other players see.</summary>
public sealed class PlayerLabels
{
    const int MaxBubbleLength = 120;

    readonly Transform root;

    public PlayerLabels(Transform player)
    {
        root = new SceneObject("Labels", player).Transform;
        Nick = PlayerNick.Build(root);
        Bubble = PlayerMessage.Build(root);
    }

    public PlayerNick Nick { get; }
    public PlayerMessage Bubble { get; }

    public void ShowMessage(string message) =>
        Bubble.ShowMessage((message.Length > MaxBubbleLength ? Session.NetworkString.Truncate(message, MaxBubbleLength) + "…" : message).ReplaceLineEndings(" "));

    /// <param name="offset">How far the model of a rider is from where it stands on foot.</param>
    public void Update(PlayerEntity player, bool isNickShown, Vector3 offset)
    {
        Nick.SceneObject.SetActive(isNickShown);
        if (root.LocalPosition != offset)
            root.LocalPosition = offset;
        if (isNickShown)
            Nick.Set(player);
    }
}
