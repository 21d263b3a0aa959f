namespace Tamberlyn.Game.Tests.Development;

public class DevelopmentTests : GameTest
{
    [Fact]
    public void Times_of_a_frame_add_up_and_the_oldest_are_forgotten()
    {
        var data = new DiagnosticData(3) { tick = 1 };
        for (var i = 0; i < 2; i++)
        {
            data.Begin();
            Thread.Sleep(5);
            data.End();
        }
        Assert.Equal(1, data.Index);
        Assert.InRange(data.GetMaxMS(), 10, 1000);
        Assert.Equal(data.GetMaxMS() / 100, data.GetAverageMS(), 0.001f);
        for (data.tick = 2; data.tick <= 101; data.tick++)
        {
            data.Begin();
            data.End();
        }
        Assert.InRange(data.GetMaxMS(), 0, 9);
    }

    [Fact]
    public void Developer_tools_stay_out_of_a_release()
    {
        var tools = new SceneObject("tools").Add<DebugInterface>();
        Assert.False(tools.SceneObject.ActiveSelf);
    }

    sealed class Body : IPathFindable
    {
        public Vector3 Size => new(0.4f, 0.9f, 0.4f);
        public bool IsStablePosition(Vector3Int pos) => true;
        public bool IsDangerBlock(Vector3Int pos) => false;
    }

    sealed class Finder : IPathfinder
    {
        public Task<Vector3Int> FindFarestStraightAheadPoint(Vector3Int startPoint, Vector3Int endPoint, IPathFindable moveable) => Task.FromResult(endPoint);
        public Task<Vector3Int[]> FindPathToPoint(Vector3Int startPoint, Vector3Int targetPoint, IPathFindable moveable) =>
            Task.FromResult<Vector3Int[]>([startPoint, targetPoint]);
    }

    [Fact]
    public void The_path_bench_shows_the_answers()
    {
        var bench = new SceneObject().Add<DummyPathfinder>();
        var target = new SceneObject("target");
        target.Transform.Position = new Vector3(5.5f, 0, 3);
        (bench.moveable, bench.pathfinder, bench.targetPositionSideway, bench.targetPositionStraightAhead) = (new Body(), new Finder(), target, target);
        RunFrames(5);
        Assert.Equal([new Vector3Int(0, 0, 0), new Vector3Int(5, 0, 3)], bench.waypoints);
        Assert.Equal(new Vector3Int(5, 0, 3), bench.endPoint);
    }
}
