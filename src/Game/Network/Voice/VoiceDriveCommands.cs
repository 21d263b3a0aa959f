namespace Tamberlyn.Game;

static class VoiceDriveCommands
{
    /// <summary>Quieter output counts as silence.</summary>
    const float AudibleLevel = 0.02f;

    public static void Register()
    {
        DriveCommands.RegisterAction("microphone FILE", static line =>
        {
            var file = line.Word(1);
            return () => Microphone.Substitute = AudioClip.Load(file);
        });
        DriveValues.Register("recording", static () => LocalPlayer.Instance?.voiceRecorder.IsRecording);
        DriveValues.Register("voice-pitch", static () => PlayerEntity.All.Select(GetAudiblePitch).Max());
    }

    /// <summary>The frequency of the tone that the player's speaker is playing, in hertz, estimated from its zero crossings.</summary>
    static float? GetAudiblePitch(PlayerEntity player)
    {
        if (player.voiceSpeaker is not { Source: { IsPlaying: true, Volume: > 0 } } speaker)
            return null;
        var frame = speaker.Stream.GetLastFrame();
        if (VoiceFormat.GetLevel(frame) < AudibleLevel)
            return null;
        var crossings = frame.Zip(frame.Skip(1)).Count(static pair => pair.First < 0 != pair.Second < 0);
        return crossings / 2f * VoiceFormat.SampleRate / frame.Length;
    }
}
