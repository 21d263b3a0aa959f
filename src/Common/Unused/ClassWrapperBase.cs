namespace Tamberlyn.Common;

/// <summary>A component that attaches a data object to a scene object.</summary>
public abstract class ClassWrapperBase<T> : Component
{
    public T? _data;

    public T? Get() => _data;
}
