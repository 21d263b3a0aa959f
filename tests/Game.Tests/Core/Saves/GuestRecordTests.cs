namespace Tamberlyn.Game.Tests.Core.Saves;

public sealed class GuestRecordTests : GuestTest
{
    [Fact]
    public void A_guests_record_reaches_the_hosts_save_without_leaving()
    {
        var host = Host();
        host.Drive("teleport 128 66 128");
        Join();
        Drive("teleport 126 66 128\ngive glassBlue 9");
        for (var end = Time.Now + SessionManager.SaveWorldPeriod + 1; Time.Now < end;)
            RunFrames(1, seconds: 0.1);
        // The block change arrives after the record.
        Drive("set-block 130 66 130 stone");
        RunUntil(() => host.Read("block 130 66 130") == "stone");
        host.Drive("save");

        var save = RecordFile.Read<WorldSave>(Path.Combine(host.DataFolder, "Save", $"{WorldName}.dat"));
        Assert.Equal(9, WorldState.ReadFrom(save).Players[SessionManager.UserId].quickbar![0].count);
    }
}
