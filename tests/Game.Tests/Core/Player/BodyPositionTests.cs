namespace Tamberlyn.Game.Tests.Core.Player;

public class BodyPositionTests : GameTest
{
    readonly BodyPosition body = new();

    [Fact]
    public void A_body_follows_its_reports_as_fast_as_it_can_travel_and_teleports_at_once()
    {
        var (home, far) = (new Vector3(100, 66, 100), new Vector3(100, 66, 400));
        body.Teleport(home);
        Follow(home + Vector3.UnitX, seconds: 0.1f);
        Assert.Equal(home + Vector3.UnitX, body.Value);

        // A position that is claimed for a moment, then for as long as the way takes.
        Follow(far, seconds: 0.5f);
        Assert.InRange(Vector3.Distance(far, body.Value!.Value), 270, 290);
        Follow(far, seconds: 8);
        Assert.Equal(far, body.Value);

        body.Teleport(home);
        Follow(home, seconds: 0.1f);
        Assert.Equal(home, body.Value);

        // A fall gets faster and faster.
        body.Teleport(home + 100 * Vector3.UnitY);
        Follow(home, seconds: 1);
        Assert.Equal(home, body.Value);

        // Nor do repeated deaths bring anybody there sooner.
        var near = home + 60 * Vector3.UnitZ;
        body.Respawn(near);
        body.Respawn(far);
        Assert.Equal(near, body.Value);
        Follow(near, seconds: 2);
        body.Respawn(far);
        Assert.Equal(far, body.Value);
    }

    void Follow(Vector3 reported, float seconds)
    {
        for (var end = Time.Now + seconds; Time.Now < end; RunFrames())
            body.Follow(reported);
    }
}
