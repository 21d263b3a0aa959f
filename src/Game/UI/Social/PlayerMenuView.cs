/*
 * Offers actions on one other player, handed over by SetPlayer, which must run before the menu is
 * shown because OnFrame reads that player. Each action hides the menu first and then does its
 * work. The add button is re-evaluated every frame, so it goes away if a friendship begins while
 * the menu is open.
 */
namespace Tamberlyn.Game;

/// <summary>The menu that opens when the player uses another player: add as a friend, send a private message or wave.</summary>
public sealed class PlayerMenuView : Component
{
    const float EyeHeight = 1.5f;

    Text title = null!;
    Button _addFriendButton = null!;
    PlayerSummary _player = null!;

    /// <summary>Builds the menu, closed.</summary>
    public static PlayerMenuView Build(Transform parent)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(PlayerMenuView));
        backdrop.Hide();
        var menu = backdrop.SceneObject.Add<PlayerMenuView>();
        var window = Ui.Window(backdrop.Transform, "", 480, onClose: menu.Hide);
        menu.title = window.Title;
        menu.title.RichText = false;
        var content = window.Content.Transform;
        menu._addFriendButton = GameUi.Button(content, "AddFriend", static texts => texts.addFriend, menu.AddFriend, ButtonKind.Primary);
        GameUi.Button(content, "SendMessage", static texts => texts.sendMessage, menu.SendMessage);
        GameUi.Button(content, "WaveHand", static texts => texts.waveHand, menu.WaveHand);
        return menu;
    }

    public void SetPlayer(PlayerSummary player)
    {
        _player = player;
        title.Value = player.Nickname;
        UpdateAddFriendButton();
    }

    protected override void OnFrame() => UpdateAddFriendButton();

    /// <summary>
    /// Turns the local player's view from eye height towards the point. From (0, 0, 0) to (2, 0, 0)
    /// the offset is (2, -1.5, 0) with length 2.5, which gives a yaw of 90 and a pitch of about
    /// -36.9 degrees. A zero offset is skipped, as dividing by its length would give NaN.
    /// </summary>
    static void RotateTo(LocalPlayer local, Vector3 point)
    {
        var offset = point - (local.Entity.Transform.Position + Vector3.UnitY * EyeHeight);
        if (offset != default)
            local.ForceRotate(float.RadiansToDegrees(MathF.Atan2(offset.X, offset.Z)), float.RadiansToDegrees(MathF.Asin(offset.Y / offset.Length())));
    }

    /// <summary>
    /// Without a social manager the left side is null, which is not true, so the button is shown.
    /// </summary>
    void UpdateAddFriendButton() => _addFriendButton.SceneObject.SetActive(PlayerSocialManager.Existing?.IsFriend(_player.Guid) != true);

    void AddFriend()
    {
        this.Hide();
        _player.SendFriendRequest();
    }

    void SendMessage()
    {
        this.Hide();
        PublicMessageView.Instance?.ActivateForPrivateMessage(_player.Nickname);
    }

    void WaveHand()
    {
        this.Hide();
        // Entity is looked up anew and is null if the player has left; then only the menu closes.
        if (LocalPlayer.Instance is not { } local || _player.Entity is not { } other)
            return;
        RotateTo(local, Vector3.Round(other.Transform.Position));
        local.PlayPlayerAnimationActionLPC(PlayerEntity.HelloState, showAnimationCamera: false);
    }
}
