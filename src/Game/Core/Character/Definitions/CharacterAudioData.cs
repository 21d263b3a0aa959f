namespace Tamberlyn.Game;

/// <summary>The sounds of a villager or bot. An empty list plays nothing.</summary>
public sealed class CharacterAudioData
{
    public AudioClip[] idle = [];
    public AudioClip[] attack = [];
    public AudioClip[] movement = [];
    public AudioClip[] takeDamage = [];
    public AudioClip[] death = [];

    public static AudioClip? PlayRandomAudio(AudioClip[] clips, Vector3 position) => PlaySelectedAudio(clips, Random.Shared.Next(clips.Length), position);

    /// <summary>An index beyond the end selects the last clip.</summary>
    public static AudioClip? PlaySelectedAudio(AudioClip[] clips, int id, Vector3 position)
    {
        if (clips.Length == 0)
            return null;
        var clip = clips[Math.Clamp(id, 0, clips.Length - 1)];
        AudioManager.Instance.PlaySoundAtPosition(clip, position);
        return clip;
    }

    public void Audio_Attack(Vector3 position) => PlayRandomAudio(attack, position);

    public void Audio_Damaged(Vector3 position) => PlayRandomAudio(takeDamage, position);

    public void Audio_Death(Vector3 position) => PlayRandomAudio(death, position);

    public void Audio_Idle(int id, Vector3 position) => PlaySelectedAudio(idle, id, position);

    /// <summary>One of the phrases that all traders share.</summary>
    public void Audio_Talk(Vector3 position) => PlayRandomAudio(GameDataBase.Instance.talkSounds, position);
}
