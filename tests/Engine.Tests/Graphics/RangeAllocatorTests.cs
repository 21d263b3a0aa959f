/*
 * Runs a fixed-seed random mix of allocations and frees against a RangeAllocator and keeps its own
 * list of the live ranges to compare with.
 */
namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class RangeAllocatorTests
{
    [Fact]
    public void Ranges_never_overlap_and_merge_when_freed()
    {
        var allocator = new RangeAllocator(10_000);
        var random = new Random(7);
        var taken = new List<(int Start, int Length)>();
        for (var i = 0; i < 5000; i++)
        {
            // An empty list forces an allocation, as there is nothing to free. A failed
            // TryAllocate just uses up the step.
            if (taken.Count > 0 && random.Next(2) == 0)
            {
                var index = random.Next(taken.Count);
                allocator.Free(taken[index].Start, taken[index].Length);
                taken.RemoveAt(index);
            }
            else if (random.Next(1, 400) is var length && allocator.TryAllocate(length, out var start))
            {
                Assert.DoesNotContain(taken, range => start < range.Start + range.Length && range.Start < start + length);
                taken.Add((start, length));
            }
        }
        // Only if the freed neighbours have merged can one range of the full 10,000 fit again.
        foreach (var (start, length) in taken)
            allocator.Free(start, length);
        Assert.True(allocator.TryAllocate(10_000, out _));
    }
}
