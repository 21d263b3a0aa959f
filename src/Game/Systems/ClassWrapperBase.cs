namespace Tamberlyn.Game;

/// <summary>Lets a scene object carry a data record.</summary>
public abstract class ClassWrapperBase<T> : Component
{
    public T? _data;

    public T? Get() => _data;
}
