/*
 * Checks that the pools for buffers, scene objects and lists hand out again what was given back.
 * Memory and ListPool are static, so their stock outlives a test, while ObjectPool is created
 * anew.
 */
namespace Tamberlyn.Common.Tests.Util;

public class PoolTests : CommonTest
{
    [Fact]
    public void Returned_buffers_are_reused_and_wrong_sizes_refused()
    {
        // The game of an earlier test may still be allocating its pools on a worker.
        RunUntil(static () => !Memory.IsInitializing);
        Memory.InitAllocate();
        for (var i = 0; i < Memory.FreeShortBufferCount; i++)
            Memory.GetShortMemory();
        Memory.FreeShortMemory(null);
        // This buffer is one element too short and null is none at all. Both are dropped without
        // an error, so the next take gives the buffer of 4096.
        Memory.FreeShortMemory(new short[4095]);
        var kept = new short[4096];
        Memory.FreeShortMemory(kept);
        Assert.Same(kept, Memory.GetShortMemory());
        // The stock is empty now and takes still work.
        Assert.Equal(Memory.BufferSize, Memory.GetShortMemory().Length);
        Memory.InitAllocate();
    }

    [Fact]
    public void Inactive_pooled_objects_are_reused()
    {
        var pool = new ObjectPool();
        pool.SetPrefab(new Template("Thing", () => new SceneObject()));
        pool.SetSizePool(2);
        var parent = new SceneObject("parent").Transform;
        pool.FillPool(parent, "thing");
        Assert.Equal(["thing 0", "thing 1"], parent.Children.Select(child => child.SceneObject.Name));
        var first = pool.GetPooledObject(Vector3.One, parent, "used");
        Assert.Equal(("used", Vector3.One, parent), (first.Name, first.Transform.Position, first.Transform.Parent));
        first.SetActive(true);
        // An object counts as free until the caller activates it. This take leaves "thing 1"
        // inactive, so the next line gets it again and activates it. Only then is none free, and
        // the pool grows to 3.
        Assert.Equal("thing 1", pool.GetPooledObject(Vector3.Zero, parent).Name);
        pool.GetPooledObject(Vector3.Zero, parent).SetActive(true);
        Assert.Equal("new", pool.GetPooledObject(Vector3.Zero, parent, "new").Name);
        Assert.Equal(3, parent.Children.Count);
    }

    [Fact]
    public void Lists_are_reused_last_in_first_out()
    {
        List<ushort> a = [1], b = [2];
        ListPool<ushort>.Release(a);
        ListPool<ushort>.Release(b);
        // The list held a 2 when it was released, and it has to be empty when it is handed out
        // again.
        Assert.Same(b, ListPool<ushort>.Get());
        Assert.Empty(b);
        Assert.Same(a, ListPool<ushort>.Get());
    }
}
