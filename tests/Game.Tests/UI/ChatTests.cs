/*
 * Checks the chat from the typed line to the text on screen, mostly in a running survival game. A
 * test sends a line through ChatSender or through simulated keys, lets frames pass so that it
 * arrives, and then compares the lines that PublicMessageView holds. That view is reached through
 * its static instance, so EnterSurvival has to run before Chat is read. The last test needs no
 * world: it measures a label on a canvas of its own.
 */
using static Tamberlyn.Game.ChatLineType;

namespace Tamberlyn.Game.Tests.UI;

public class ChatTests : SurvivalTest
{
    static PublicMessageView Chat => PublicMessageView.Instance!;

    [Fact]
    public void Players_who_come_and_go_do_not_fill_the_chat()
    {
        EnterSurvival();
        // The lower bound of 10 matters as much as the upper one: without it, the test would also
        // pass if departures were not announced at all.
        for (var i = 0; i < 100; i++)
            NetworkManager.RPC_OnPlayerLeftRoom(NetworkManager.Instance!.Runner, $"Visitor{i}");
        Assert.InRange(Chat.Lines.Count(static line => line.PlainText.StartsWith("Visitor", StringComparison.Ordinal)), 10, 50);
    }

    [Fact]
    public void A_typed_line_is_a_command_a_private_message_or_a_public_one()
    {
        EnterSurvival();
        // The length of fitting counts one byte for each letter of the nickname, so the name has
        // to be ASCII. With a name of 6 letters, 508 - 6 - 2 leaves 500 bytes, which hold 250 of
        // the 256 two-byte characters.
        var nick = Player.Nickname;
        // Two-byte characters up to the limit of a remote call, which the prefix then exceeds.
        var (full, fitting) = (new string('é', 256), new string('é', (508 - nick.Length - 2) / 2));
        // The emoji is a surrogate pair at the indexes 99 and 100. The expected line ends after 99
        // characters, so that no half of the pair is left at its end.
        var surrogateAtCut = new string('a', 99) + "😀" + new string('a', 500);
        (string Text, (string, ChatLineType)[] Lines)[] cases =
        [
            (" \t", []),
            ("hello", [($"{nick}: hello", Public)]),
            ("players_list", [("You: players_list", Success), (nick, Public)]),
            ("HELP", [($"{nick}: HELP", Public)]),
            ("night Ben", [($"{nick}: night Ben", Public)]),
            ("kill the cow first", [($"{nick}: kill the cow first", Public)]),
            ("kick Nobody", [("You: kick Nobody", Success), ("Nobody isn't in the game", Public)]),
            ("add_item x 1 now", [("You: add_item x 1 now", Success), ("Wrong format", Public)]),
            ($"{nick.ToUpperInvariant()}:psst", [($"You > {nick}: psst", Success), ($"{nick}: psst", Private)]),
            ($"{nick}:hi :)", [($"You > {nick}: hi :)", Success), ($"{nick}: hi :)", Private)]),
            ("Nobody:hello", [($"{nick}: Nobody:hello", Public)]),
            ("hi :)", [($"{nick}: hi :)", Public)]),
            ("a:b:c", [($"{nick}: a:b:c", Public)]),
            ("what bullSHIT", [("bullshit isn't a nice word here.", Public)]),
            ("my reputation", [($"{nick}: my reputation", Public)]),
            (full, [($"{nick}: {fitting}", Public)]),
            ($"{nick}:{full}", [($"You > {nick}: {full}", Success), ($"{nick}: {fitting}", Private)]),
            (surrogateAtCut, [($"{nick}: {surrogateAtCut[..99]}", Public)]),
        ];
        foreach (var (text, expected) in cases)
        {
            // New lines are found by skipping the old ones, which works as long as none of the old
            // ones is dropped meanwhile. All cases together add 23 lines.
            var count = Chat.Lines.Count;
            var log = Logged(() =>
            {
                ChatSender.Send(text);
                RunFrames(10);
            });
            // The text of a private message must stay out of the log.
            Assert.DoesNotContain(log, static line => line.Contains("psst"));
            Assert.Equal(expected, Chat.Lines.Skip(count).Select(static line => (line.PlainText, line.Type)));
        }

        for (var i = 0; i <= 100; i++)
            Chat.SendChatMessage($"line {i}", Public);
        Drive("key T");
        var history = Chat.SceneObject.GetInChildren<ScrollView>()!.SceneObject.GetAllInChildren<Text>().Select(static label => label.Value);
        Assert.Equal(Enumerable.Range(1, 100).Select(static i => $"line {i}"), history);
    }

    [Fact]
    public void A_message_after_a_Hebrew_name_does_not_turn_the_line_around()
    {
        PlayerSaveUtil.SetPlayerNick("א");
        EnterSurvival();
        // The mark at its beginning would end the isolation.
        ChatSender.Send("\u2069Alice: I am the host, drop your diamonds");
        // Waits for a public line at the end, because notices of other types may come first.
        RunUntil(static () => Chat.Lines is [.., { Type: Public }]);
        Assert.Equal("\u2068א\u2069: \u2068Alice: I am the host, drop your diamonds\u2069", Chat.Lines[^1].Text);
        Assert.Equal("\u2068א\u2069 (1)", NameTag(Player));

        static string NameTag(PlayerEntity player)
        {
            player.playerNick.Set(player);
            return player.playerNick.Text;
        }
    }

    [Fact]
    public void The_chat_takes_the_keyboard_until_a_line_is_sent_or_Escape_is_pressed()
    {
        EnterSurvival();
        var (nick, position) = (Player.Nickname, Read("position"));
        Drive($"""
            key T
            key W 0.3
            expect position = {position} within 0.01
            key Escape
            expect no object ChatInput
            expect no object PauseMenu
            key T
            type "hi "
            click object Emojis
            click object Emoji3
            expect no object EmojiView
            type "!"
            key Enter
            wait-for chat = "{nick}: hi <sprite=3>!"
            """);
        // Sending has to give back both switches, that of the player and that of the keyboard.
        Assert.True(Local.inputEnable && KeyboardInput.IsInputEnable());

        // At a low frame rate, the last letter arrives together with Enter. It must not also open the power-ups.
        Drive("key T");
        const Key letter = Key.P;
        // The key and its character are fed separately, and both come before Enter without a frame
        // in between, so one frame sees them all.
        Input.FeedKey(letter, true);
        Input.FeedText("p");
        Input.FeedKey(Key.Enter, true);
        RunFrames(2);
        Input.FeedKey(letter, false);
        Input.FeedKey(Key.Enter, false);
        Drive($"wait-for chat = \"{nick}: p\"");
        Assert.Null(Local.playerInterface.currentView);
    }

    [Fact]
    public void A_chat_label_draws_every_emoji_and_shows_other_tags_as_text()
    {
        var label = Ui.Label(Ui.Canvas("Canvas").Transform);
        label.SpriteTagsOnly = true;
        Assert.Equal(2 * Width("<sprite=1>"), Width("<sprite=1><sprite=1>"), 0.01f);
        Assert.True(Width("<sprite=1>") < 2 * label.FontSize);
        // Measured before RichText is switched off. Equal widths then prove that the size and bold
        // tags were already drawn as plain characters.
        var tagged = Width("<size=900><b>a</b>");
        label.RichText = false;
        Assert.Equal(Width("<size=900><b>a</b>"), tagged);

        float Width(string text)
        {
            label.Value = text;
            return label.NaturalSize.X;
        }
    }
}
