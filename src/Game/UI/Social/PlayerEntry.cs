/*
 * Builds one row from a snapshot of a player and offers the actions that fit that snapshot. The
 * row does not update itself: an action goes to the social manager or the network manager, and
 * FriendsMenu.Refresh replaces the row with one built from new data. The dropdown is shared by the
 * rows, so ShowDropdown refills and moves it at each opening.
 */
namespace Tamberlyn.Game;

/// <summary>A row of the <see cref="FriendsMenu"/>, with the context menu of what can be done about that player.</summary>
public sealed class PlayerEntry : Component
{
    const float RowHeight = 84;
    const float DropdownWidth = 340;

    PlayerSummary player = null!;
    FriendsMenu menu = null!;
    ContextDropdown dd = null!;
    Button optionsButton = null!;

    static PlayerSocialManager Social => PlayerSocialManager.Instance;

    public static void Build(Transform parent, PlayerSummary player, FriendsMenu menu, ContextDropdown dropdown)
    {
        var card = Ui.Card(parent, nameof(PlayerEntry));
        card.Rect.SetLayoutSize(height: RowHeight);
        var entry = card.SceneObject.Add<PlayerEntry>();
        (entry.player, entry.menu, entry.dd) = (player, menu, dropdown);
        var row = Ui.Row(card.Transform);
        row.Rect.Fill(20, 0, 10, 0);
        // Blocked is tested first, so a blocked friend is red, not green.
        Ui.Icon(row.Transform, "person").Color = player.IsBlocked ? Theme.Current.red : player.IsFriend ? Theme.Current.green : Color.White;
        // Rich text is off so that tags in a nickname appear as typed, and a long name ends in an
        // ellipsis instead of wrapping.
        var nickname = Ui.Label(row.Transform, player.Nickname);
        (nickname.RichText, nickname.Wrap, nickname.Bold, nickname.Overflow) = (false, false, true, TextOverflow.Ellipsis);
        nickname.Rect.Stretch(height: 0);
        if (player.IsMuted)
            Ui.Icon(row.Transform, "soundOff").Color = Theme.Current.textMuted;
        if (player.IsWaiting)
            GameUi.Button(row.Transform, "Accept", static texts => texts.accept, () => Social.AcceptFriend(player.Guid), ButtonKind.Primary).Rect.SetLayoutSize(width: 200);
        entry.optionsButton = Ui.IconButton(row.Transform, "menu", entry.ShowDropdown).Named($"Options{player.Nickname}");
    }

    void ShowDropdown()
    {
        var texts = LocalizationManager.GetLocalizeData();
        // A bot gets the same three entries in any state, and they do nothing.
        if (player.IsBot)
        {
            dd.Prepare().AddEntry(texts.addToFriends, static () => { }, true).AddEntry(texts.blockPlayer, static () => { }, true).AddEntry(texts.mute, static () => { }, true);
            PlaceDropdown();
            return;
        }
        // The last argument is the condition for an entry. A waiting player who isn't muted
        // matches reject, mute and block; accepting is the button in the row. A blocked friend
        // matches unblock and private message, plus unmute if muted.
        dd.Prepare()
            .AddEntry(texts.addToFriends, player.SendFriendRequest, player.IsStranger)
            .AddEntry(texts.removeFriend, () => Social.DeleteFriend(player.Guid), player.IsFriend && !player.IsBlocked)
            .AddEntry(texts.unblockPlayer, () => Social.Unblock(player.Guid), player.IsBlocked)
            .AddEntry(texts.unmute, () => SetMuted(false), player.IsMuted)
            .AddEntry(texts.sendPrivateMessage, SendPM, player.IsFriend)
            .AddEntry(texts.reject, () => Social.RemoveRequest(player.Guid), player.IsWaiting)
            .AddEntry(texts.mute, () => SetMuted(true), !player.IsMuted && !player.IsBlocked)
            .AddEntry(texts.blockPlayer, () => Social.Block(player.Guid), !player.IsBlocked);
        PlaceDropdown();
    }

    /// <summary>To the left of the button, or to the right in a mirrored interface, opening towards the middle of the screen so that it stays visible.</summary>
    void PlaceDropdown()
    {
        var rect = (RectTransform)dd.Transform;
        var screen = (RectTransform)menu.Transform;
        var offset = (screen.ToLocal(optionsButton.Rect.ScreenCenter) ?? default) - screen.Area.Center;
        var (halfButton, opensDown) = (Theme.Current.controlHeight / 2, offset.Y > 0);
        rect.Anchor(new(0.5f), new(0.5f)).Pivot = new(1, opensDown ? 1 : 0);
        rect.Width = DropdownWidth;
        if (rect.IsMirrored)
            offset.X = -offset.X;
        // With a control height of 60, a button at (300, 200) from the centre puts the menu's top
        // right corner at (262, 230), level with the button's top edge. At or below the centre,
        // the bottom right corner is placed level with the bottom edge instead.
        rect.AnchoredPosition = offset + new Vector2(-halfButton - 8, opensDown ? halfButton : -halfButton);
    }

    void SetMuted(bool value)
    {
        NetworkManager.SetVoiceMuted(player.Nickname, value);
        // The mute state is kept by NetworkManager, so this does not rely on the social manager's
        // Changed event to rebuild the rows.
        menu.Refresh();
    }

    void SendPM()
    {
        menu.Hide();
        PublicMessageView.Instance?.ActivateForPrivateMessage(player.Nickname);
    }
}
