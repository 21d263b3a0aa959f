/*
 * Controls one OpenAL source for the time that one clip plays. The device calls SetState, then
 * Begin, and takes the source back with Release once IsDone is true. After that, the source may
 * belong to another voice, so the playback controls check for it and do nothing. StreamVoice
 * replaces the parts that assume a single buffer.
 */
using Silk.NET.OpenAL;

namespace Tamberlyn.Engine;

/// <summary>Plays a fully decoded clip on one OpenAL source.</summary>
class OpenAlVoice(OpenAlDevice device, uint source, float gain) : IVoice
{
    // Source property of an OpenAL extension that lets stereo clips be positioned too.
    const int Spatialize = 0x1214;
    bool isReleased;

    protected AL Al => device.Al;

    protected uint Source => source;

    /// <summary>
    /// The flag is tested first, because the state of a released source may be that of another
    /// sound.
    /// </summary>
    public virtual bool IsDone => isReleased || State == SourceState.Stopped;

    public virtual float Time
    {
        get
        {
            if (IsDone)
                return 0;
            Al.GetSourceProperty(source, SourceFloat.SecOffset, out var time);
            return time;
        }
        set
        {
            if (!IsDone)
                Al.SetSourceProperty(source, SourceFloat.SecOffset, Math.Max(value, 0));
        }
    }

    public virtual bool Loop
    {
        set
        {
            if (!isReleased)
                Al.SetSourceProperty(source, SourceBoolean.Looping, value);
        }
    }

    public virtual bool IsPaused
    {
        set
        {
            if (IsDone)
                return;
            // Only a paused source is resumed: SourcePlay on one that is playing would start it
            // from the beginning.
            if (value)
                Al.SourcePause(source);
            else if (State == SourceState.Paused)
                Al.SourcePlay(source);
        }
    }

    protected SourceState State
    {
        get
        {
            Al.GetSourceProperty(source, GetSourceInteger.SourceState, out var state);
            return (SourceState)state;
        }
    }

    public virtual void Begin(AudioClip clip, bool loop)
    {
        Al.SetSourceProperty(source, SourceInteger.Buffer, device.GetOrCreateBuffer(clip));
        Al.SetSourceProperty(source, SourceBoolean.Looping, loop);
        Al.SourcePlay(source);
    }

    public void SetState(in VoiceState state)
    {
        if (isReleased)
            return;
        var direction = state.Direction;
        // With a volume of 2 and a gain of 1, the source gets 2 / 16 = 0.125, which the listener's
        // gain of 16 brings back to 2. Products above 16 are cut off.
        Al.SetSourceProperty(source, SourceFloat.Gain, Math.Clamp(state.Volume * gain / OpenAlDevice.MaxVolume, 0, 1));
        Al.SetSourceProperty(source, SourceFloat.Pitch, Math.Clamp(state.Pitch, 0.01f, 10));
        Al.SetSourceProperty(source, SourceBoolean.SourceRelative, true);
        // A zero direction turns positioning off, so a stereo clip keeps its two channels as they
        // are.
        Al.SetSourceProperty(source, (SourceInteger)Spatialize, direction == default ? 0 : 1);
        // OpenAL's z axis points backwards.
        Al.SetSourceProperty(source, SourceVector3.Position, direction.X, direction.Y, -direction.Z);
    }

    public virtual void Stop()
    {
        if (!isReleased)
            Al.SourceStop(source);
    }

    /// <summary>Detaches the buffer and returns the source for reuse.</summary>
    public virtual uint Release()
    {
        isReleased = true;
        // OpenAL rejects this while the source plays or is paused, so the voice must be done
        // before Release is called.
        Al.SetSourceProperty(source, SourceInteger.Buffer, 0u);
        return source;
    }
}
