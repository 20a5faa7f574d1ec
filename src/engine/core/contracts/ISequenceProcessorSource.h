// A component that runs sequences of its own. Others look at values with the eyes of its processor.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class SequenceProcessor;

class ISequenceProcessorSource {
public:
    virtual ~ISequenceProcessorSource() = default;
    virtual Host::Ref<SequenceProcessor> Processor() const = 0;

    /// Null when there is no source, or not any more.
    static SequenceProcessor* ProcessorOf(const Host::Ref<ISequenceProcessorSource>& source) {
        return source ? source->Processor().Get() : nullptr;
    }
};

}  // namespace Fennic::Velin
