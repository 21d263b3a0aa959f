/*
 * Checks that a packed CellStore read by several threads at once unpacks into one array, so that
 * no thread's write is lost.
 */
namespace Tamberlyn.World.Tests.Chunks;

public class CellStoreTests : WorldTest
{
    const int ThreadCount = 6;

    CellStore<ushort> store;

    [Fact]
    public void Threads_that_unpack_at_the_same_time_write_into_one_array()
    {
        const int rounds = 600;
        store.Cells = new ushort[Memory.BufferSize];
        // The barrier runs Pack once per round, while all threads wait, and then releases them
        // together. Each writes a cell of its own, so a second unpacked array would show up as a
        // missing value.
        using var barrier = new Barrier(ThreadCount, _ => store.Pack());
        var threads = Enumerable.Range(0, ThreadCount).Select(thread => new Thread(() =>
        {
            for (var round = 0; round < rounds; round++)
            {
                barrier.SignalAndWait();
                store.Cells![round * ThreadCount + thread] = (ushort)(thread + 1);
            }
        })).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());

        Assert.Equal(Enumerable.Range(0, rounds * ThreadCount).Select(cell => (ushort)(cell % ThreadCount + 1)), store.Cells![..(rounds * ThreadCount)]);
    }
}
