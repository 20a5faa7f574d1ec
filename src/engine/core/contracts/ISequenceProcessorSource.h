// A component that runs sequences of its own. Other components use its processor to read the values of that sequence.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class SequenceProcessor;

class ISequenceProcessorSource {
public:
    virtual ~ISequenceProcessorSource() = default;
    virtual Host::Ref<SequenceProcessor> Processor() const = 0;

    /// Returns the processor of `source`; null if the source is empty or was destroyed.
    static SequenceProcessor* ProcessorOf(const Host::Ref<ISequenceProcessorSource>& source) {
        return source ? source->Processor().Get() : nullptr;
    }
};

}  // namespace Fennic::Velin
