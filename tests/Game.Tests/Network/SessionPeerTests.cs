/*
 * Starts hosts, guests and the official server as separate processes and checks what passes
 * between them: voice, built blocks across restarts, and commands typed into the server's
 * terminal. Drive sends steps that act or wait, Read fetches a value, and WaitForLog follows the
 * server's log. The order of the steps carries the tests, because a wait in one process confirms
 * what another did before the next step relies on it.
 */
namespace Tamberlyn.Game.Tests.Network;

public class SessionPeerTests : MultiplayerTest
{
    [Fact]
    public void A_tone_spoken_in_one_process_is_heard_in_the_other_while_both_have_voice_chat_on()
    {
        var host = Host();
        var guest = Join(link: new Link(Loss: 0.05, DelayMilliseconds: 40));
        guest.Drive($"teleport {host.Read("cell")}\nkey V\nwait-for \"No microphone was found.\"\nexpect recording = false");
        guest.Drive($"microphone \"{WriteTone(guest.DataFolder, 440)}\"\nkey V\nwait-for recording = true");
        // Pitches from 410 to 470 count as the tone, which leaves room for the lossy, delayed
        // link.
        const string HearsTone = "wait-for voice-pitch = 440 within 30";
        var nickname = guest.Read("nickname");
        // Before B is pressed the host hears nothing although the guest speaks. B turns on
        // listening, not the host's own recording.
        host.Drive($"wait-for chat = \"{nickname} is speaking. Press B to hear the others.\"\nexpect voice-pitch = none\nkey B\n{HearsTone}\nexpect recording = false");
        host.Drive($"key B\nwait 0.5\nexpect voice-pitch = none\nkey B\n{HearsTone}");
        host.Drive($"console \"mute {nickname}\"\nwait 0.5\nexpect voice-pitch = none\nconsole \"unmute {nickname}\"\n{HearsTone}");
        guest.Drive("expect voice-pitch = none\nkey B\nwait-for recording = false\nkey B\nexpect recording = false");
        host.Drive("wait-for voice-pitch = none");

        guest.Drive("key V\nwait-for recording = true");
        host.Drive($"{HearsTone}\nfriend block {guest.Read("user-id")}\nwait-for voice-pitch = none");
    }

    [Fact]
    public void The_official_server_keeps_what_a_player_built_across_SIGTERM_and_its_scheduled_restart()
    {
        var port = FreePort.Find();
        var server = StartOfficialServer($"port: {port}\nisSpawnAtSpecificPosition: true\nspecificPosition: [100, 120, 90]\nisUseAdventureArea: true");
        server.WaitForLog("is open");
        var guest = Start("guest", "--server", $"127.0.0.1:{port}", "--join", SessionManager.OfficialWorldName);
        guest.Drive("wait-for world = ready\nexpect x = 100 within 1\nteleport 100 120 90\nset-block 102 120 90 stone");
        // The server must hold the block before it is terminated, or there might be nothing to
        // save.
        server.Drive("wait-for block 102 120 90 = stone");
        // The protected area begins at x = 104, so the server takes this block back.
        guest.Drive("set-block 105 120 90 stone\nwait-for block 105 120 90 = air");
        Assert.Equal(0, server.Terminate());
        guest.Drive("wait-for \"The server has been shut down.\"\nclick object Ok");

        var settings = Path.Combine(server.DataFolder, ServerSettings.FileName);
        // 0.05 minutes are 3 seconds, so the restart comes soon. The log then reports the world as
        // open twice, before and after it.
        File.AppendAllText(settings, "\nreloadInMinutes: 0.05");
        server.Restart();
        server.WaitForLog("scheduled restart");
        server.WaitForLog("is open", occurrences: 2);
        Assert.Equal(0, server.Terminate());

        // Replaces the whole file, so the timed restart is gone and the server stays up while the
        // guest joins again.
        File.WriteAllText(settings, $"port: {port}");
        server.Restart();
        server.WaitForLog("is open");
        // The line is logged when the change is sent; the session server applies it in a later frame, and this guest is already running.
        server.Drive("wait-for world = ready\nwait 1");
        guest.Drive($"join \"{SessionManager.OfficialWorldName}\"\nwait-for world = ready\nwait-for block 102 120 90 = stone");

        // A new world's saves would overwrite what might still be repaired.
        server.Kill();
        foreach (var file in Directory.GetFiles(server.DataFolder, "*.dat", SearchOption.AllDirectories))
            File.WriteAllText(file, "damaged");
        // Must come before the restart, since the damaged files make the server log this error and
        // exit with code 1.
        server.AllowError("are damaged");
        server.Restart();
        Assert.Equal(1, server.WaitForExit());
    }

    [Fact]
    public void Commands_typed_into_the_official_servers_terminal_have_the_masters_rights_and_are_answered_there()
    {
        var port = FreePort.Find();
        // The server isn't driven here: input goes through Type, as in a terminal, and the answers
        // are read from the log.
        var server = StartOfficialServer($"port: {port}", isDriven: false);
        server.WaitForLog("is open");
        var guest = Start("guest", "--server", $"127.0.0.1:{port}", "--join", SessionManager.OfficialWorldName);
        guest.Drive("wait-for world = ready\nsay \"\u001b[2Jhello\"");
        // The escape character is dropped and the rest of the sequence stays as plain text.
        server.WaitForLog(": [2Jhello");
        Assert.DoesNotContain(server.LogLines, static line => line.Contains('\u001b'));

        var nickname = guest.Read("nickname");
        server.Type($"add_admin {nickname}");
        guest.Drive("wait-for admin = true");
        server.WaitForLog($"{nickname}: administrator yes");
        server.Type("kick");
        server.WaitForLog("Usage: kick player_1");
        server.Type("kick nobody");
        server.WaitForLog("nobody isn't in the game");
        server.Type("kill_all");
        server.WaitForLog($"Kill {nickname}");
        // The server's own player takes no part.
        Assert.Single(server.LogLines, static line => line.Contains("Chat: Kill "));
        server.Type($"kick {nickname}");
        server.WaitForLog($"{nickname} has been kicked");
        guest.Drive("wait-for \"You have been removed from this world.\"");
        Assert.Equal(0, server.Terminate());
    }

    /// <summary>Writes one second of a sine wave as a mono WAV file.</summary>
    static string WriteTone(string folder, int hertz)
    {
        const int SampleRate = 48000;
        var path = Path.Combine(folder, "tone.wav");
        using var writer = new BinaryWriter(File.Create(path));
        writer.Write("RIFF"u8);
        // Counts the bytes after this field: 36 for the rest of the headers and 2 for each of the
        // 48000 samples, 96036 in all.
        writer.Write(36 + 2 * SampleRate);
        // Some of the following ints pack two 16-bit fields, the first in the low half: 1 | 1 <<
        // 16 is 65537, written as the bytes 01 00 01 00.
        writer.Write("WAVEfmt "u8);
        // Chunk size; PCM and one channel; sample rate; bytes per second; bytes and bits per sample.
        foreach (var value in (int[])[16, 1 | 1 << 16, SampleRate, 2 * SampleRate, 2 | 16 << 16])
            writer.Write(value);
        writer.Write("data"u8);
        writer.Write(2 * SampleRate);
        // At 440 Hz a period takes about 109 samples, and the amplitude of 6000 stays well within
        // the range of a short.
        for (var i = 0; i < SampleRate; i++)
            writer.Write((short)(6000 * Math.Sin(i * Math.Tau * hertz / SampleRate)));
        return path;
    }
}
