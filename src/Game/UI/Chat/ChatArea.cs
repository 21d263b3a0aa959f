/*
 * Supplies the emoji sprites for texts and a set of sample screens for the chat, the friends list,
 * the player menu and the command block editor. Each entry of Screens pairs a name with a function
 * that builds its screen on the given canvas and fills it with made-up data. RegisterContent
 * should run before the chat sample is shown, since its lines contain emoji tags.
 */
namespace Tamberlyn.Game;

/// <summary>The chat, the command block editor and the social screens.</summary>
sealed class ChatArea : GameArea
{
    /// <summary>
    /// Covers a plain player, a muted one, a friend and a candidate. The player menu sample uses
    /// the first, which has no flag set.
    /// </summary>
    static readonly PlayerSummary[] SamplePlayers =
    [
        new("Tom", "1"), new("Marigold", "2") { IsMuted = true }, new("Pip", "3"), new("Ann", "4") { IsFriend = true }, new("Bo", "5") { IsCandidate = true },
    ];

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("chat", OpenChat),
        new("friends", static canvas => FriendsMenu.Build(canvas, static () => SamplePlayers).Show()),
        new("player-menu", OpenPlayerMenu),
        new("command-block", static canvas => CommandBlockEditView.Build(canvas).Show("pass_time 6", static script => Log.Info($"Chosen: {script}"))),
    ];

    public override void RegisterContent() => Text.SpriteSource = Emojis.Get;

    static void OpenPlayerMenu(Transform canvas)
    {
        var menu = PlayerMenuView.Build(canvas);
        menu.SetPlayer(SamplePlayers[0]);
        menu.Show();
    }

    static void OpenChat(Transform canvas)
    {
        // Text entered in the sample is only logged; it does not pass through ChatSender.
        var chat = PublicMessageView.Build(canvas, new(20, 240), isOnline: true, static text => Log.Info($"Chosen: {text}"));
        chat.SendChatMessage("Tom joined the world", ChatLineType.Public);
        chat.SendChatMessage($"Tom: I found diamonds under the old lighthouse, bring a pickaxe and plenty of torches {Emojis.GetTag(1)}{Emojis.GetTag(1)}", ChatLineType.Public);
        chat.SendChatMessage($"Ann: don't tell him about the lava {Emojis.GetTag(2)}", ChatLineType.Private);
        chat.SendChatMessage("You: tp Tom", ChatLineType.Success);
        chat.OnClickChatButton();
    }
}
