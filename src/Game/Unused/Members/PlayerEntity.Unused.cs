namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    public bool HavePet(string key) => PetList.ContainsKey(key);

    public void Audio_Swim() => sounds.PlayRandomAudio(audioData.swim);

    /// <summary>A diagnostic that logs the round-trip time to the master.</summary>
    public void CheckPingToMasterClientLPC()
    {
        pingStartTime = Time.RealTimeSeconds;
        RPC_CheckPingToMasterClient();
    }
}
