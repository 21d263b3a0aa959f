/*
 * Checks for a pet by its dictionary key and plays a random swim sound.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    public bool HavePet(string key) => PetList.ContainsKey(key);

    public void Audio_Swim() => sounds.PlayRandomAudio(audioData.swim);
}
